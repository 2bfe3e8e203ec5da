/*
 * Tests the way of a file to the share sheet: when a stored copy will do, when the file is
 * downloaded and when the sheet may open. The cache, the download and the sheet are mocks, so the
 * tests count calls and choose how a download ends. The app's state and the signed-in account are
 * shared, and the tests set them directly.
 */
import { AppState, type AppStateStatus } from 'react-native';
import { accounts } from '#/core/session/accounts';
import { cachedFile, download } from '#/platform/files';
import { shareFile } from '#/platform/share';
import { shareOut } from './shareOut';

// Jest lifts these calls above the imports, so shareOut gets the mocks too.
jest.mock('#/platform/files', () => ({ cachedFile: jest.fn(), download: jest.fn() }));
jest.mock('#/platform/share', () => ({ shareFile: jest.fn() }));

const notes = { id: 'f1', name: 'notes.md', url: 'https://files/f1', contentType: '' };
const copy = { uri: 'file:///notes.md', size: 12 };

beforeEach(() => {
  // Puts the app in front again, as the last test sends it to the background. The resets below
  // drop earlier answers as well as counted calls.
  AppState.currentState = 'active';
  jest.mocked(cachedFile).mockReturnValue(null);
  jest.mocked(download).mockReset();
  jest.mocked(shareFile).mockReset();
});

test('two presses in a row download a file once, and an empty copy is loaded anew', async () => {
  // A copy is found, but its size of 0 must not count as one.
  jest.mocked(cachedFile).mockReturnValue({ ...copy, size: 0 });
  jest.mocked(download).mockReturnValue({ done: Promise.resolve(copy), cancel: () => {} });
  // The second call starts before the first download has settled, so it has to join that one.
  await Promise.all([shareOut(notes), shareOut(notes)]);
  expect(download).toHaveBeenCalledTimes(1);
  expect(shareFile).toHaveBeenCalledWith(copy.uri, { type: undefined, title: 'notes.md' });

  jest.mocked(cachedFile).mockReturnValue(copy);
  await shareOut(notes);
  expect(download).toHaveBeenCalledTimes(1);
});

test('a copy counts only for the contents and the server that its file has now', async () => {
  // Plays the disk: a download notes the names it was given, and the cache finds a copy only under
  // the same names.
  const copies = new Set<string>();
  jest.mocked(cachedFile).mockImplementation((names) => (copies.has(names.join('/')) ? copy : null));
  jest.mocked(download).mockImplementation((_url, names) => {
    copies.add(names.join('/'));
    return { done: Promise.resolve(copy), cancel: () => {} };
  });
  const person = { token: 't', userId: 'u', name: '', email: '' };
  const loads = async (news: Partial<typeof notes> & { version?: number; size?: number }) => {
    // Clears the earlier calls, so the result is 1 for a fresh download and 0 for a stored copy.
    jest.mocked(download).mockClear();
    await shareOut({ ...notes, ...news });
    return jest.mocked(download).mock.calls.length;
  };

  accounts.signedIn({ ...person, server: 'https://a.example' }, null);
  expect(await loads({ version: 1, size: 12 })).toBe(1);
  expect(await loads({ version: 1, size: 12 })).toBe(0);
  // From here one thing changes at a time, first the size, then the version, then the server, and
  // each must lead to a new download.
  expect(await loads({ version: 1, size: 13 })).toBe(1);
  expect(await loads({ version: 2, size: 12 })).toBe(1);
  accounts.signedIn({ ...person, server: 'https://b.example' }, null);
  expect(await loads({ version: 2, size: 12 })).toBe(1);

  // The two addresses differ only after more than 300 equal characters, so a name made from just
  // their beginning would mix them up.
  const address = `https://files.example/${'f'.repeat(300)}`;
  expect(await loads({ url: `${address}?v=1` })).toBe(1);
  expect(await loads({ url: `${address}?v=1` })).toBe(0);
  expect(await loads({ url: `${address}?v=2` })).toBe(1);
});

test('a download that failed is tried again the next time', async () => {
  const failed = Promise.reject(new Error("Couldn't download the file."));
  // Fails once only; the second attempt gets a new answer and must not be given the rejected
  // promise again.
  jest.mocked(download).mockReturnValueOnce({ done: failed, cancel: () => {} });
  await expect(shareOut(notes)).rejects.toThrow("Couldn't download the file.");

  jest.mocked(download).mockReturnValue({ done: Promise.resolve(copy), cancel: () => {} });
  await shareOut(notes);
  expect(shareFile).toHaveBeenCalledTimes(1);
});

test('the share sheet waits for whoever went to another app during the download', async () => {
  jest.mocked(cachedFile).mockReturnValue(copy);
  // Replaced by the listener that shareOut registers, so the test can announce the return to the
  // app.
  let tell = (_: AppStateStatus) => {};
  jest.spyOn(AppState, 'addEventListener').mockImplementationOnce((_, listener) => {
    tell = listener;
    return { remove() {} };
  });
  AppState.currentState = 'background';
  const sharing = shareOut(notes);
  // Runs after the promise steps already waiting, so the sheet would have opened by now if nothing
  // held it back.
  await new Promise(setImmediate);
  expect(shareFile).not.toHaveBeenCalled();

  tell('active');
  expect(await sharing).toBe(true);
  expect(shareFile).toHaveBeenCalledTimes(1);
});
