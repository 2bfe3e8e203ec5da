/*
 * Offers to archive or delete a conversation and carries out either. Both requests go through one
 * busy runner, so both rows are disabled while one of them is under way. Archiving starts at once,
 * deleting only after an alert is confirmed. Each then shows a toast and closes the sheet, handing
 * over what is to happen next.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { markLeaving } from '#/core/workspace/leaving';
import { askAlert } from '#/platform/alert';
import { useBusy } from '#/ui/busy';
import { Action, ActionList } from '#/ui/controls/lists';
import { Label } from '#/ui/controls/text';
import { goBack } from '#/ui/navigation';
import { useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';

/** Archiving and deleting a group message, for whoever started it. */
export function DmOptions({ conversation }: { conversation: ConversationRecord }) {
  const { id } = conversation;
  const workspaceNow = useWorkspaceNow();
  const title = useWorkspaceValue(({ conversationTitle }) => conversationTitle(conversation));
  const { close } = useSheet();
  const toast = useToast();
  const { busy, run } = useBusy();

  // The toast and the way back come after the request: if it rejects, the sheet stays open.
  const archive = async () => {
    await workspaceNow().api.archiveDm(id);
    toast.show(`Archived ${title}. Restore it from Archived.`);
    close(goBack);
  };

  const remove = async () => {
    const { api, reload } = workspaceNow();
    // The request starts as this argument is evaluated, and the conversation is marked in the same
    // turn, before an answer can arrive.
    await markLeaving(id, api.deleteDm(id), 'deleted');
    toast.show(`Deleted ${title} for everyone.`);
    // The reload tells the conversation's screen to go back, unless an event of the deletion has done so.
    close(() => reload().catch(() => {}));
  };

  // Cancel has no handler, so nothing becomes busy until the deletion is confirmed.
  const askToRemove = () =>
    askAlert({
      title: `Delete ${title}?`,
      message: "It's removed for everyone in it, with its files. This can't be undone.",
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Delete for everyone', style: 'destructive', onPress: () => run(remove) },
      ],
    });

  // An archived conversation loses the first row but can still be deleted.
  return (
    <>
      <Label>Conversation</Label>
      <ActionList>
        {!conversation.archivedAt && (
          <Action
            icon="archive"
            label="Archive conversation"
            sub="Read-only for everyone. Restore it from Archived."
            disabled={busy}
            onPress={() => run(archive)}
          />
        )}
        <Action
          tone="danger"
          icon="trash-2"
          label="Delete conversation"
          sub="For everyone, with its files"
          disabled={busy}
          onPress={askToRemove}
        />
      </ActionList>
    </>
  );
}
