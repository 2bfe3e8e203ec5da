/*
 * Draws the buttons under a file's details and runs two of them itself: saving, which goes through
 * shareOut, and deleting, which goes straight to the server. Opening the message closes the sheet,
 * and sharing within the workspace is left to the caller. The file's own fields decide what is
 * offered: without a message it can be neither opened in its conversation nor shared on.
 */
import { View } from 'react-native';
import type { WorkspaceFile } from '#/core/records/files';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { openMessage } from '#/ui/navigation';
import { useSecondTap } from '#/ui/secondTap';
import { useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import type { FileAccess } from '../access';
import { shareOut } from '../shareOut';

interface FileActionsProps {
  file: WorkspaceFile;
  access: FileAccess;
  onShare: () => void;
  /**
   * Called after the server has accepted the deletion, and not when it refuses.
   */
  onDeleted: () => void;
}

export function FileActions({ file, access, onShare, onDeleted }: FileActionsProps) {
  const { id, roomId, messageId, threadRootId, canShare, canDelete } = file;
  const api = useWorkspaceValue((workspace) => workspace.api);
  const { close } = useSheet();
  const saving = useBusy();

  // The promise goes to shareOut unawaited, so that shareOut notes the active server at once.
  // Awaiting it here first would let a change of account in between put the copy under another
  // server's folder.
  const save = async () => {
    // The list may know an older version of the file, and an address that isn't meant for saving.
    const now = api.fileInfo(id, true).then(({ file }) => file);
    // The view is reported only if the share sheet came. Nobody waits for the report, and its
    // failure is dropped so that it can't end as an unhandled rejection.
    if (await shareOut(now)) api.viewFile(id).catch(() => {});
  };

  return (
    <View style={{ gap: 8, marginTop: 20 }}>
      {messageId === null ? (
        <Button full disabled icon="message-square">
          Still uploading
        </Button>
      ) : (
        <Button
          full
          icon="message-square"
          onPress={() => close(() => openMessage(roomId, messageId, threadRootId))}
        >
          {`Open in ${access.scope === 'workspace' ? access.short : 'the conversation'}`}
        </Button>
      )}
      <View style={{ flexDirection: 'row', gap: 8 }}>
        <Button
          variant="secondary"
          icon="download"
          busy={saving.busy}
          onPress={() => saving.run(save)}
          style={HALF}
        >
          Save or send
        </Button>
        <Button
          variant="secondary"
          icon="forward"
          disabled={!canShare || messageId === null}
          onPress={onShare}
          style={HALF}
        >
          Share in…
        </Button>
      </View>
      {!canShare && <SharedOnlyBy file={file} />}
      {canDelete && <DeleteButton fileId={id} onDeleted={onDeleted} />}
    </View>
  );
}

/** Its width is given: the usual padding would only cut the words on a narrow phone. */
const HALF = { flex: 1, paddingHorizontal: 8 };

function SharedOnlyBy({ file }: { file: WorkspaceFile }) {
  // For an agent's upload a second lookup finds the member who owns the agent, and that name is
  // shown. Either lookup may find nobody, so the name can be undefined here.
  const name = useWorkspaceValue(({ member }) => {
    const uploader = member(file.uploadedBy);
    const sharer = uploader?.kind === 'agent' ? member(uploader.agent?.ownerMemberId) : uploader;
    return firstName(sharer?.displayName);
  });
  return <Note>Only {name} can share this outside the conversation.</Note>;
}

function DeleteButton({ fileId, onDeleted }: { fileId: string; onDeleted: () => void }) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const toast = useToast();
  const { busy, run } = useBusy();

  // The order matters: a rejected deletion leaves this function before the toast and before
  // onDeleted, so the sheet doesn't act as if the file were gone.
  const remove = async () => {
    await api.deleteFile(fileId);
    toast.show('File deleted for everyone');
    onDeleted();
  };
  const { armed, press } = useSecondTap(() => run(remove));

  return (
    <Button full variant="ghost" icon={armed ? 'triangle-alert' : 'trash-2'} busy={busy} onPress={press}>
      {armed ? "Tap again: it's deleted for everyone" : 'Delete file'}
    </Button>
  );
}
