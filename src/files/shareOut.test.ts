import { cachedFile, download } from '#/platform/files';
import { shareFile } from '#/platform/share';
import { shareOut } from './shareOut';

jest.mock('#/platform/files', () => ({ cachedFile: jest.fn(), download: jest.fn() }));
jest.mock('#/platform/share', () => ({ shareFile: jest.fn() }));

const notes = { id: 'f1', name: 'notes.md', url: 'https://files/f1', contentType: '' };
const copy = { uri: 'file:///notes.md', size: 12 };

beforeEach(() => {
  jest.mocked(cachedFile).mockReturnValue(null);
  jest.mocked(download).mockReset();
  jest.mocked(shareFile).mockReset();
});

test('two presses in a row download a file once, and an empty copy is loaded anew', async () => {
  jest.mocked(cachedFile).mockReturnValue({ ...copy, size: 0 });
  jest.mocked(download).mockReturnValue({ done: Promise.resolve(copy), cancel: () => {} });
  await Promise.all([shareOut(notes), shareOut(notes)]);
  expect(download).toHaveBeenCalledTimes(1);
  expect(shareFile).toHaveBeenCalledWith(copy.uri, { type: undefined, title: 'notes.md' });

  jest.mocked(cachedFile).mockReturnValue(copy);
  await shareOut(notes);
  expect(download).toHaveBeenCalledTimes(1);
});

test('a copy counts only for the version and the size that its file has now', async () => {
  const copies = new Map([['f1-v1', copy]]);
  jest.mocked(cachedFile).mockImplementation(([, folder = '']) => copies.get(folder) ?? null);
  jest.mocked(download).mockReturnValue({ done: Promise.resolve(copy), cancel: () => {} });

  await shareOut({ ...notes, version: 1, size: 12 });
  expect(download).not.toHaveBeenCalled();
  await shareOut({ ...notes, version: 2, size: 12 });
  expect(download).toHaveBeenCalledTimes(1);
  await shareOut({ ...notes, version: 1, size: 13 });
  expect(download).toHaveBeenCalledTimes(2);
});

test('a download that failed is tried again the next time', async () => {
  const failed = Promise.reject(new Error("Couldn't download the file."));
  jest.mocked(download).mockReturnValueOnce({ done: failed, cancel: () => {} });
  await expect(shareOut(notes)).rejects.toThrow("Couldn't download the file.");

  jest.mocked(download).mockReturnValue({ done: Promise.resolve(copy), cancel: () => {} });
  await shareOut(notes);
  expect(shareFile).toHaveBeenCalledTimes(1);
});
