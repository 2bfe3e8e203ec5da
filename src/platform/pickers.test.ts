import { getDocumentAsync } from 'expo-document-picker';
import { type ImagePickerAsset, launchCameraAsync, launchImageLibraryAsync } from 'expo-image-picker';
import { askAlert } from './alert';
import { pickDocuments, pickMedia, pickSquarePicture, takePhotoOrVideo } from './pickers';

/**
 * Jest moves the `jest.mock` calls above this line, so `forgetPlace` has to look it up only when
 * called.
 */
const mockForget = jest.fn(async (_uri: string) => {});
jest.mock('expo', () => ({
  requireNativeModule: () => ({
    copy: async (uri: string) => uri.replace('content://drive', 'file:///cache'),
    forgetPlace: (uri: string) => mockForget(uri),
  }),
}));
jest.mock('./alert', () => ({ askAlert: jest.fn() }));
jest.mock('expo-document-picker', () => ({ getDocumentAsync: jest.fn() }));
jest.mock('expo-image-picker', () => ({ launchCameraAsync: jest.fn(), launchImageLibraryAsync: jest.fn() }));
// Every file has 900 bytes, unlike what the pickers tell, so a 900 in an item was read from the
// file.
jest.mock('expo-file-system', () => ({ File: jest.fn(() => ({ size: 900 })) }));

// Only the last ending changes: "IMG.1.heic" becomes "IMG.1.jpg". A name that the phone made up
// becomes null, while its type stays.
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

test.each([
  ['taken in the app', takePhotoOrVideo],
  ['from the library', () => pickMedia(2)],
  ['cut to a square', () => pickSquarePicture(0.9)],
])("a photo %s doesn't tell where it was taken, and isn't sent if it would", async (_, pick) => {
  // Presses "Photo" at once. Only `takePhotoOrVideo` asks; the other two go straight to the
  // library.
  jest.mocked(askAlert).mockImplementation(({ buttons }) => {
    buttons?.find(({ text }) => text === 'Photo')?.onPress?.();
  });
  const photo = { uri: 'file:///cache/1', type: 'image', mimeType: 'image/jpeg' };
  const drawing = { uri: 'file:///cache/2', type: 'image', mimeType: 'image/png' };
  const picked = { canceled: false as const, assets: [photo, drawing] as ImagePickerAsset[] };
  jest.mocked(launchCameraAsync).mockResolvedValue(picked);
  jest.mocked(launchImageLibraryAsync).mockResolvedValue(picked);
  // The rows share this mock, and calls left from the row before would fail the comparison below.
  mockForget.mockClear();
  await pick();
  // Only the JPEG is treated: the PNG beside it must be left alone.
  expect(mockForget.mock.calls).toEqual([[photo.uri]]);

  // One failure has to reject the whole pick, so that no item with its place still inside gets
  // out.
  mockForget.mockRejectedValueOnce(new Error('The phone is full.'));
  await expect(pick()).rejects.toThrow('full');
});

test("documents are sent from the app's own copies, and not copied while nothing can be drawn", async () => {
  const picked = {
    uri: 'content://drive/1',
    name: 'Plan ü #1.pdf',
    mimeType: 'application/pdf',
    lastModified: 0,
  };
  jest.mocked(getDocumentAsync).mockResolvedValueOnce({ canceled: false, assets: [picked] });
  expect(await pickDocuments({ several: true })).toEqual([
    { uri: 'file:///cache/1', name: picked.name, type: picked.mimeType, size: 900, video: false },
  ]);
  expect(getDocumentAsync).toHaveBeenCalledWith({ multiple: true, copyToCacheDirectory: false });

  // A cancelled picker gives null for the assets, which has to come out as an empty list.
  jest.mocked(getDocumentAsync).mockResolvedValueOnce({ canceled: true, assets: null });
  expect(await pickDocuments({ several: true })).toEqual([]);
});

test('of several documents only those over the limit are not copied, nor loaded from where they lie', async () => {
  // Around a limit of 1000: an unknown size is copied, exactly 1000 is too, and 1001 keeps its
  // first address and the size that the picker told.
  const sizes = [undefined, 1000, 1001];
  const assets = sizes.map((size, n) => ({
    uri: `content://drive/${n}`,
    name: `${n}`,
    size,
    lastModified: 0,
  }));
  jest.mocked(getDocumentAsync).mockResolvedValue({ canceled: false, assets });
  const pick = async (maxBytes: number | null) =>
    (await pickDocuments({ several: true, maxBytes })).map(({ uri, size }) => [uri, size]);
  const copied = [0, 1, 2].map((n) => [`file:///cache/${n}`, 900]);
  expect(await pick(1000)).toEqual([...copied.slice(0, 2), ['content://drive/2', 1001]]);
  // Without a limit even the largest is copied, and all three sizes come from the copies.
  expect(await pick(null)).toEqual(copied);
});
