/*
 * Lists, inspects, previews, deletes and transcribes stored files through the request functions it
 * is given. The listing turns a filter into a query and answers a page of files, while the other
 * calls put a single file's id into the path. Nothing is remembered between calls, so a further
 * page needs the same filter passed again along with a cursor.
 */
import { listOf, recordOf, withId } from '#/core/records/check';
import type { FilePage, FilePreview, WorkspaceFile } from '#/core/records/files';
import { type Calls, query } from '../calls';

export interface FileFilter {
  q?: string;
  /** Kinds of files. */
  type?: string[];
  roomId?: string | null;
  scope?: string | null;
  agents?: boolean;
  category?: string | null;
  owner?: string | null;
  sort?: string | null;
  uploaderId?: string | null;
  from?: string | null;
  to?: string | null;
  cursor?: string | null;
  limit?: number;
}

export function fileCalls({ send, read, answer }: Calls) {
  return {
    // The fields are copied one by one, so a field added to `FileFilter` reaches the server only
    // once it is added here too. Several kinds travel as one value: "image" and "pdf" become
    // "image,pdf".
    files: (filter: FileFilter = {}) =>
      read(
        recordOf<FilePage>({ files: listOf(withId<WorkspaceFile>) }),
        'GET',
        `/api/files${query({
          q: filter.q,
          type: filter.type?.join(','),
          roomId: filter.roomId,
          scope: filter.scope,
          agents: filter.agents,
          category: filter.category,
          owner: filter.owner,
          sort: filter.sort,
          uploaderId: filter.uploaderId,
          from: filter.from,
          to: filter.to,
          cursor: filter.cursor,
          limit: filter.limit,
        })}`,
      ),
    /** The file with an address that works now. */
    fileInfo: (fileId: string, download = false) =>
      answer<{ file: WorkspaceFile }>(['file'], 'GET', `/api/files/${fileId}/info${query({ download })}`),
    filePreview: (fileId: string) => answer<FilePreview>(['text'], 'GET', `/api/files/${fileId}/preview`),
    // Reading the info or the preview sends no such request, so a view has to be reported with
    // this call.
    viewFile: (fileId: string) => send('POST', `/api/files/${fileId}/view`, {}),
    deleteFile: (fileId: string) => send('DELETE', `/api/files/${fileId}`),
    /** 409 when the workspace has no speech-to-text. */
    transcribeClip: (fileId: string) => send('POST', `/api/files/${fileId}/transcribe`, {}),
  };
}
