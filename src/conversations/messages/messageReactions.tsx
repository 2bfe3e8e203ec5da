/*
 * Joins one message's stored reactions with workspace data and feeds them to the chips of
 * `Reactions`. Taps go to `useReact`, and holding a chip puts its emoji in local state, which
 * mounts `ReactorsSheet` until it closes. In a conversation that the user only watches or that is
 * archived, tapping and adding are withheld, while the list of reactors still opens.
 */
import { useState } from 'react';
import type { MessageRecord, Reaction } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isWatching } from '#/core/workspace/rules';
import { useReact } from './react';
import { Reactions } from './reactions';
import { ReactorsSheet } from './reactorsSheet';

interface MessageReactionsProps {
  message: MessageRecord;
  reactions: Reaction[];
  onAdd?: (message: MessageRecord) => void;
}

/** The reactions under a message, and who gave them. */
export function MessageReactions({ message, reactions, onAdd }: MessageReactionsProps) {
  const { meId, closed } = useWorkspaceValue(({ me, state }) => {
    const conversation = state.conversations.get(message.roomId);
    return { meId: me.id, closed: isWatching(conversation) || state.archived.has(message.roomId) };
  });
  const names = useWorkspaceValue(({ displayName }) =>
    reactions.map(({ memberIds }) =>
      memberIds.map((id) => (id === meId ? 'You' : displayName(id))).join(', '),
    ),
  );
  const react = useReact(message.id);
  // Holds the emoji rather than the reaction, so an open sheet follows the current `reactions`;
  // once the emoji is gone from them, the lookup falls back to an empty list.
  const [opened, setOpened] = useState<string>();

  return (
    <>
      <Reactions
        reactions={reactions.map(({ emoji, memberIds }, index) => ({
          emoji,
          count: memberIds.length,
          mine: memberIds.includes(meId),
          who: names[index] ?? '',
        }))}
        onToggle={closed ? undefined : react}
        onAdd={closed || !onAdd ? undefined : () => onAdd(message)}
        onLongPress={setOpened}
      />
      {opened && (
        <ReactorsSheet
          emoji={opened}
          memberIds={reactions.find(({ emoji }) => emoji === opened)?.memberIds ?? []}
          onClose={() => setOpened(undefined)}
        />
      )}
    </>
  );
}
