/*
 * Shows held knowledge either as a HeldCard to act on or as a quiet line of words, depending on
 * who is looking and how it stands.
 */
import { View } from 'react-native';
import { HeldCard } from '#/activity/leftOpen/heldCard';
import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';
import { QuietNote } from './notes';
import { heldWords } from './wording';

/** Knowledge that waits for a decision: the person it waits for decides here, others read how it stands. */
export function HeldKnowledgeEvent({ message }: { message: MessageRecord }) {
  const held = message.system?.held;
  // `item` needs all three: status still `held`, this person as requester, and an entry in the
  // workspace's own list. Otherwise the words are shown.
  const { item, words } = useWorkspaceValue((workspace) => ({
    item:
      held?.status === 'held' && held.requesterId === workspace.me.id
        ? workspace.state.held.find(({ id }) => id === held.id)
        : undefined,
    words: held && heldWords(held, workspace),
  }));
  if (!held) return null;
  if (!item) return <QuietNote message={message} text={words} />;
  return (
    <View style={{ marginHorizontal: 16, marginVertical: 7 }}>
      <HeldCard item={item} />
    </View>
  );
}
