import type { WorkspaceFile } from '#/core/records/files';
import { type Account, accounts, activeAccount, samePerson } from '#/core/session/accounts';
import { openScreen } from '#/ui/navigation';

/** What the viewer reads of a file; attachments of messages have it too. */
export type ViewedFile = Pick<WorkspaceFile, 'id' | 'name' | 'contentType' | 'size' | 'url' | 'clip'> &
  Partial<Pick<WorkspaceFile, 'roomId' | 'messageId' | 'version' | 'canDelete' | 'canShare'>>;

export interface ViewerHandoff {
  files: ViewedFile[];
  /** The page to start on. */
  index: number;
}

const NOTHING: ViewerHandoff = { files: [], index: 0 };

let handoff = NOTHING;

/** Whose files they are: nobody else who uses the phone sees them. */
let owner: Account | null = null;

/**
 * Opens the pressed file full screen, among the files that were listed with it, or alone when the list has lost it
 * meanwhile. `roomId` is the conversation of those that don't name theirs.
 */
export function openViewer(
  files: readonly ViewedFile[],
  pressed: ViewedFile,
  { roomId }: { roomId?: string } = {},
) {
  owner = activeAccount(accounts.snapshot);
  const index = files.findIndex(({ id }) => id === pressed.id);
  handoff = {
    files: (index < 0 ? [pressed] : files).map((file) => ({
      id: file.id,
      name: file.name,
      contentType: file.contentType,
      size: file.size,
      url: file.url,
      clip: file.clip,
      version: file.version,
      roomId: file.roomId || roomId,
      ...('messageId' in file && { messageId: file.messageId }),
      ...('canDelete' in file && { canDelete: file.canDelete }),
      ...('canShare' in file && { canShare: file.canShare }),
    })),
    index: Math.max(0, index),
  };
  openScreen('/viewer');
}

export function viewerFiles(): ViewerHandoff {
  const account = activeAccount(accounts.snapshot);
  return owner && account && samePerson(owner, account) ? handoff : NOTHING;
}
