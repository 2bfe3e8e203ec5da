/*
 * Lets a person pick one of their rooms and posts an agent's answer there. The pick closes the
 * sheet, and `share` then runs on its own, so success and failure are both told by toast. The post
 * goes through postOnce, which is given a way to recognise the message by its text.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceNow } from '#/core/workspace/context';
import { postOnce } from '#/core/workspace/postOnce';
import { openConversation } from '#/ui/navigation';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { OwnRooms } from '../rooms/ownRooms';

/** Posts an agent's private answer in a room. */
export function ShareAnswerSheet({ answer, onClose }: { answer: MessageRecord; onClose: () => void }) {
  return (
    <Sheet
      full
      scroll={false}
      title="Share to a room"
      sub="Posted as your message, quoting the answer"
      onClose={onClose}
    >
      <RoomList answer={answer} />
    </Sheet>
  );
}

function RoomList({ answer }: { answer: MessageRecord }) {
  const workspaceNow = useWorkspaceNow();
  const { close } = useSheet();
  const toast = useToast();

  const share = async (room: ConversationRecord) => {
    const workspace = workspaceNow();
    try {
      const shared = postOnce(workspace, {
        roomId: room.id,
        asked: answer.id,
        // The posted message has other words around the answer, so this looks for the answer
        // within it instead of comparing for equality. Both sides go through `unquoted`, or the
        // quote marks and line breaks would prevent a match.
        isIt: ({ body }) => unquoted(body).includes(unquoted(answer.body)),
        post: () => workspace.api.shareAnswer(answer.roomId, answer.id, room.id),
      });
      // Awaited inside the try, so a rejected post reaches the catch and the success toast is
      // skipped.
      await workspace.showMessage(shared);
      const open = { label: 'Open', onPress: () => openConversation(room.id) };
      toast.show(`Shared in #${room.name}`, { action: open });
    } catch (error) {
      toast.fail(error);
    }
  };

  return <OwnRooms onPick={(room) => close(() => share(room))} />;
}

/** The server words the message, around the answer with a mark before each of its lines. */
function unquoted(body: string): string {
  // Turns each run of `>` and white space into one space: "Look:\n> Yes,\n>\n> ship it" becomes
  // "Look: Yes, ship it", which contains "Yes, ship it". A `>` within the answer itself goes too,
  // on both sides alike.
  return body.replace(/[>\s]+/g, ' ').trim();
}
