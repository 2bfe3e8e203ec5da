/*
 * Lists the pinned messages of a conversation and jumps to one when it is pressed. The list is
 * read from the workspace's state, while `useLoaded` starts the loading and reports its error. An
 * event about a pin in this conversation loads it again, and the sheet closes before the jump is
 * made.
 */
import { useEffect, useState } from 'react';
import { useLoaded } from '#/core/loaded';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Pin } from '#/core/records/messages';
import { firstName, formatDay, formatTime } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import { useToday } from '#/core/today';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Note } from '#/ui/controls/card';
import { ActionList } from '#/ui/controls/lists';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine } from '#/ui/controls/text';
import { useSheet } from '#/ui/sheet';
import { SheetScroll } from '#/ui/sheetScroll';
import { MessageExcerpt } from '../messages/messageExcerpt';

interface PinsProps {
  conversation: ConversationRecord;
  onJump: (messageId: string, parentId: string | null) => void;
}

/** A conversation's pinned messages. */
export function Pins({ conversation, onJump }: PinsProps) {
  // A problem is shown only in place of a missing list. When loading again fails, the pins that
  // are already there stay.
  const { pins, problem } = usePins(conversation.id);
  const { close } = useSheet();
  return (
    <SheetScroll style={{ flex: 1 }} contentStyle={{ paddingBottom: 12 }}>
      {!pins && (problem ? <ErrorLine>{problem}</ErrorLine> : <Spinner size={18} />)}
      {pins?.length === 0 && <Note icon="pin">Nothing pinned yet. Long-press a message and choose Pin.</Note>}
      {pins && pins.length > 0 && (
        <ActionList>
          {pins.map((pin) => (
            <PinRow
              key={pin.messageId}
              pin={pin}
              onPress={() => close(() => onJump(pin.messageId, pin.message.parentId))}
            />
          ))}
        </ActionList>
      )}
    </SheetScroll>
  );
}

/**
 * Gives undefined until there is a first list, which is how `Pins` tells loading from an empty
 * conversation.
 */
function usePins(id: string) {
  const { loadPins, held, deleted } = useWorkspaceValue(({ loadPins, state }) => ({
    loadPins,
    held: state.pins.get(id),
    deleted: state.deleted,
  }));
  const { error, reload } = useLoaded(id, loadPins);
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        // The events come for the whole workspace, so those about other conversations are passed
        // over.
        if (event.type === 'pin.changed' && event.roomId === id) reload();
      }),
    [id, reload],
  );

  // When a pin changes, the workspace forgets its list. The old one is shown until the new one is there.
  const [pins, setPins] = useState(held);
  // Setting state while drawing makes React draw again at once with the new list. The comparison
  // ends that after one round, and the check for `held` keeps the old list while the workspace has
  // none.
  if (held && held !== pins) setPins(held);
  // Deleted messages are left out at each draw, so their pins go without waiting for a new list.
  return { pins: pins?.filter(({ messageId }) => !deleted.has(messageId)), problem: error };
}

function PinRow({ pin, onPress }: { pin: Pin; onPress: () => void }) {
  const today = useToday();
  const { message, pinnedBy, pinnedAt } = pin;
  const pinner = useWorkspaceValue(({ displayName }) => firstName(displayName(pinnedBy)));
  return (
    <MessageExcerpt
      message={message}
      meta={formatTime(message.createdAt, today)}
      foot={`Pinned by ${pinner} · ${formatDay(pinnedAt, today)}`}
      onPress={onPress}
      style={{ paddingVertical: 12, paddingHorizontal: 14 }}
    >
      {plainText(message.body) || 'A file'}
    </MessageExcerpt>
  );
}
