/*
 * Tests the share API from both sides: what it makes of an answer and what it sends. A faked fetch
 * answers the preview, while the upload function is mocked because new versions go out through it.
 */
import { upload } from '#/core/server/upload';
import { createFileShareApi } from './shareApi';

jest.mock('#/core/server/upload', () => ({ upload: jest.fn() }));

test('a thread without a poll is shown also if the server says so', async () => {
  // The null stands where a list belongs; an empty list must replace it without the preview being
  // refused.
  const messages = [{ body: 'Hi', poll: null, files: [] }];
  jest.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json({ lastMessageId: 'm', messages }));
  const preview = await createFileShareApi('https://a.example', 't', 'w').threadPreview('m');
  expect(preview).toEqual({ lastMessageId: 'm', messages: [{ body: 'Hi', poll: [], files: [] }] });
});

test('a new version goes out with what it follows, and its refusal signs nobody out', async () => {
  const versions = { current: 5, versions: [{ number: 5 }], events: [] };
  jest.mocked(upload).mockResolvedValue(versions);
  const file = { uri: 'file:///a.txt', name: 'a.txt', type: 'text/plain', size: 3 };
  const api = createFileShareApi('https://a.example', 't', 'w');
  // The slash and hash in the id must be encoded, or they would change the path. `toBe` asks for
  // the very object that the upload answered.
  expect(await api.uploadVersion('a/b#c', file, 4, '')).toBe(versions);
  expect(upload).toHaveBeenCalledWith(
    'https://a.example',
    't',
    'w',
    'POST',
    '/api/files/a%2Fb%23c/versions',
    [
      ['baseVersion', '4'],
      ['note', ''],
      ['file', file],
    ],
    { signsOut: false },
  );
});
