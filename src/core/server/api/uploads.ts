/*
 * Uploads message files, the person's photo, the workspace logo and custom emoji. It takes the
 * server, token and workspace themselves, not the shared request functions, and keeps them for as
 * long as the calls live, so another account or workspace needs a new set. Each call waits for the
 * upload and then has the answer checked.
 */
import { asEmoji, asMember, asMessage } from '#/core/records/check';
import type { PhoneFile } from '#/platform/files';
import { expectAnswer, expectSuccess } from '../calls';
import type { Method } from '../request';
import { messageUpload, type Part, type UploadOptions, type UploadProgress, upload } from '../upload';

export function uploadCalls(server: string, token: string | null, workspaceId: string | null) {
  // Despite its name it sends whichever method it is given, POST as well as PUT.
  const put = (method: Method, path: string, parts: Part[], options?: UploadProgress) =>
    upload(server, token, workspaceId, method, path, parts, options);

  return {
    // The options are used twice: first to build the path and parts of the message, then for the
    // upload itself.
    uploadFiles: async (roomId: string, files: PhoneFile[], options: UploadOptions = {}) => {
      const { path, parts } = messageUpload(roomId, files, options);
      return expectAnswer(asMessage, await put('POST', path, parts, options));
    },
    uploadPhoto: async (file: PhoneFile) =>
      expectAnswer(asMember, await put('PUT', '/api/me/photo', [['file', file]])),
    // Only success matters here. No record comes back, so a caller that shows the logo has to get
    // it another way.
    uploadLogo: async (file: PhoneFile): Promise<void> => {
      expectSuccess(await put('PUT', '/api/workspace/logo', [['file', file]]));
    },
    addCustomEmoji: async (name: string, file: PhoneFile) =>
      expectAnswer(
        asEmoji,
        await put('POST', '/api/emoji', [
          ['name', name],
          ['file', file],
        ]),
      ),
  };
}
