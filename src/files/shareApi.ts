import { type Check, listOf, number, orElse, recordOf, text, withId } from '#/core/records/check';
import type {
  FileComment,
  FileEvent,
  FileVersion,
  FileVersions,
  PublicLink,
  SharedMessage,
  ThreadSharePreview,
} from '#/core/records/files';
import { callsTo, expectAnswer } from '#/core/server/calls';
import { upload } from '#/core/server/upload';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { PhoneFile } from '#/platform/files';

interface LinkTerms {
  expiresAt: string;
  /** The person agreed to show what lies in a private place. */
  confirmPrivate?: boolean;
}

export interface FileLinkTerms extends LinkTerms {
  allowDownload: boolean;
}

interface FileLinkRequest extends FileLinkTerms {
  version: number;
}

interface ThreadLinkRequest extends LinkTerms {
  /** The thread's files that go with it. */
  fileIds: string[];
  /** The last message of the thread that the link shows. */
  lastMessageId: string;
}

const asComment = recordOf<FileComment>({ id: text, body: orElse(text, '') });
const asVersions = recordOf<FileVersions>({
  current: number,
  versions: listOf(recordOf<FileVersion>({ number })),
  events: orElse(listOf(recordOf<FileEvent>({ id: text, kind: text })), []),
});
const asLink: Check<PublicLink> = withId;
const asPreview = recordOf<ThreadSharePreview>({
  lastMessageId: text,
  messages: listOf(recordOf<SharedMessage>({ poll: orElse(listOf(text), []) })),
});

/** What stands beside a file, and what leaves the workspace by public links. */
export function useFileShareApi(): FileShareApi {
  const { server, token, workspaceId } = useWorkspaceValue(({ api }) => api);
  return createFileShareApi(server, token, workspaceId);
}

export type FileShareApi = ReturnType<typeof createFileShareApi>;

export function createFileShareApi(server: string, token: string | null, workspaceId: string | null) {
  const { send, read } = callsTo(server, token, workspaceId);
  const file = (id: string, rest: string) => `/api/files/${encodeURIComponent(id)}/${rest}`;
  const thread = (rootId: string, rest: string) => `/api/messages/${encodeURIComponent(rootId)}/${rest}`;
  const link = (id: string, rest = '') => `/api/public-links/${encodeURIComponent(id)}${rest}`;

  return {
    comments: (fileId: string) =>
      read(
        recordOf<{ comments: FileComment[] }>({ comments: listOf(asComment) }),
        'GET',
        file(fileId, 'comments'),
      ),
    comment: (fileId: string, body: string) => read(asComment, 'POST', file(fileId, 'comments'), { body }),
    removeComment: (fileId: string, id: string) =>
      send('DELETE', file(fileId, `comments/${encodeURIComponent(id)}`)),

    /*
     * Each change answers with the file's whole list of versions. `baseVersion` is the current one that the
     * person was looking at: when there is a newer one by now, the change is refused with 409.
     */
    versions: (fileId: string) => read(asVersions, 'GET', file(fileId, 'versions')),
    uploadVersion: async (fileId: string, picked: PhoneFile, baseVersion: number, note: string) =>
      expectAnswer(
        asVersions,
        await upload(
          server,
          token,
          workspaceId,
          'POST',
          file(fileId, 'versions'),
          [
            ['baseVersion', String(baseVersion)],
            ['note', note],
            ['file', picked],
          ],
          { signsOut: false },
        ),
      ),
    restore: (fileId: string, version: number, baseVersion: number) =>
      read(asVersions, 'POST', file(fileId, `versions/${version}/restore`), { baseVersion }),
    removeVersion: (fileId: string, version: number) =>
      read(asVersions, 'DELETE', file(fileId, `versions/${version}`)),
    undeleteVersion: (fileId: string, version: number) =>
      read(asVersions, 'POST', file(fileId, `versions/${version}/undelete`), {}),

    fileLinks: (fileId: string) => read(listOf(asLink), 'GET', file(fileId, 'public-links')),
    createFileLink: (fileId: string, request: FileLinkRequest) =>
      read(asLink, 'POST', file(fileId, 'public-links'), request),

    threadPreview: (rootId: string) => read(asPreview, 'GET', thread(rootId, 'share/preview')),
    threadLinks: (rootId: string) => read(listOf(asLink), 'GET', thread(rootId, 'public-links')),
    createThreadLink: (rootId: string, request: ThreadLinkRequest) =>
      read(asLink, 'POST', thread(rootId, 'public-links'), request),

    link: (linkId: string) => read(asLink, 'GET', link(linkId)),
    revoke: (linkId: string) => read(asLink, 'POST', link(linkId, '/revoke'), {}),
    /** Gives the link a new address. */
    regenerate: (linkId: string) => read(asLink, 'POST', link(linkId, '/regenerate'), {}),
    /** 409 when the file lies in a private place and the person hasn't agreed to that. */
    approve: (linkId: string, terms: FileLinkTerms) => read(asLink, 'POST', link(linkId, '/approve'), terms),
    decline: (linkId: string) => read(asLink, 'POST', link(linkId, '/decline'), {}),
  };
}
