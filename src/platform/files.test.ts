/*
 * Tests how a file is put into a form and what is cleared from the cache folder at a start. The
 * folder's list and the deletion are mocked, so no real file is touched.
 */
import { Paths } from 'expo-file-system';
import { deleteAsync } from 'expo-file-system/legacy';
import { appendFile, deleteLeftovers } from './files';

jest.mock('expo-file-system', () => ({ Paths: { cache: { list: jest.fn() } } }));
jest.mock('expo-file-system/legacy', () => ({ deleteAsync: jest.fn() }));

/**
 * React Native's own form, because the headers checked here are the ones it writes.
 */
const PhoneForm = jest.requireActual('react-native/Libraries/Network/FormData').default;

test('a file reaches the server under its own name', async () => {
  const form = new PhoneForm();
  const uri = 'file:///cache/1.pdf';
  // Only the quotes are encoded, as they would end the name early; the umlaut, the blanks and the
  // percent sign stay.
  await appendFile(form, 'file', { uri, name: 'Plan für "Q3" 50%.pdf', type: 'application/pdf' });
  expect(form.getParts()).toMatchObject([
    {
      uri,
      headers: {
        'content-disposition': 'form-data; name="file"; filename="Plan für %22Q3%22 50%.pdf"',
        'content-type': 'application/pdf',
      },
    },
  ]);
});

test('a start deletes the copies of what was picked or recorded, keeps a loaded update, and never fails', () => {
  const gone = ['ImagePicker', 'Camera', 'Audio', 'VideoThumbnails', 'picked-7216.tmp', 'download-1.part'];
  const kept = ['wickloft-files', 'wickloft-42.apk', 'image_manager_disk_cache', 'expo-sharing'];
  const { list } = jest.mocked(Paths.cache);
  list.mockReturnValue([...kept, ...gone].map((name) => ({ name, uri: name }) as never));
  // Each deletion fails, yet the loop must go on to the last name.
  jest.mocked(deleteAsync).mockRejectedValue(new Error('No such file.'));
  deleteLeftovers();
  expect(jest.mocked(deleteAsync).mock.calls.map(([uri]) => uri)).toEqual(gone);

  // Here the folder can't even be listed, and the call must still return without throwing.
  list.mockImplementation(() => {
    throw new Error('No permission.');
  });
  deleteLeftovers();
});
