import { type ImagePickerAsset, launchImageLibraryAsync } from 'expo-image-picker';
import { pickMedia } from './pickers';

jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: jest.fn() }));
jest.mock('expo-file-system', () => ({ File: jest.fn(() => ({ size: 900 })) }));

test.each([
  ['plan.png', 'image/png', 'plan.png', 'image/png'],
  ['IMG.1.heic', 'image/heic', 'IMG.1.jpg', 'image/jpeg'],
  ['3fa85f64-5717-4562-b3fc-2c963f66afa6.jpeg', 'image/jpeg', null, 'image/jpeg'],
])('a picture "%s" is called what it has become', async (fileName, mimeType, name, type) => {
  const picked = { uri: 'file:///cache/1', type: 'image', fileName, mimeType, fileSize: 5000 };
  jest
    .mocked(launchImageLibraryAsync)
    .mockResolvedValue({ canceled: false, assets: [picked as ImagePickerAsset] });
  expect(await pickMedia(1)).toEqual([{ uri: picked.uri, name, type, size: 900, video: false }]);
});
