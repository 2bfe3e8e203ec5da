/*
 * Renders one line about an agent's question: who was asked, where it came from and how it stands.
 * The agent's handle and the presence of the room are read from the workspace, while the label of
 * the origin comes with the question itself. The origin is a link if there is something to open,
 * and plain text otherwise.
 */
import { Text } from 'react-native';
import type { AgentAsk } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openConversation, openTask, openThread } from '#/ui/navigation';
import { PressableText } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

/** Whom an agent asked, on whose behalf, and what became of the question. */
export function AskLine({ ask }: { ask: AgentAsk }) {
  const styles = useStyles();
  const { todoId, roomId, messageId, label } = ask.origin;
  const agent = useWorkspaceValue(({ member }) => member(ask.agentId)?.handle);
  // A room that isn't in this person's workspace state can't be linked to, so its label stays
  // plain text. A to-do is linked without such a check.
  const inRoom = useWorkspaceValue(({ state }) => Boolean(roomId && state.conversations.has(roomId)));
  // A status that the map doesn't know gives undefined, and the line then ends after the origin.
  const status = STATUS.get(ask.status);

  // Goes from the most specific origin to the least. A to-do wins even if a room is given too, and
  // a room without a message opens as a whole instead of at a thread.
  const openOrigin = () => {
    if (todoId) openTask(todoId);
    else if (roomId && messageId) openThread(roomId, messageId);
    else if (roomId) openConversation(roomId);
  };

  return (
    <Text style={styles.line}>
      {'Question for '}
      <Text style={styles.strong}>{agent ? `@${agent}` : 'an agent'}</Text>
      {' · '}
      {todoId || inRoom ? (
        <PressableText role="link" onPress={openOrigin} style={styles.link}>
          {label}
        </PressableText>
      ) : (
        label
      )}
      {status && (
        <>
          {' · '}
          <Text style={[styles.strong, styles[status.look]]}>{status.label}</Text>
        </>
      )}
    </Text>
  );
}

/**
 * Each `look` is also the name of a style below, used as `styles[status.look]`, so a new look
 * needs a style of the same name. The map is typed with plain string keys so that any status can
 * be looked up.
 */
const STATUS = new Map([
  ['open', { label: 'Waiting for an answer', look: 'open' }],
  ['answered', { label: 'Answered', look: 'answered' }],
  ['failed', { label: "Couldn't be answered", look: 'quiet' }],
  ['refused', { label: 'Refused', look: 'quiet' }],
] as const satisfies [string, { label: string; look: string }][]) as ReadonlyMap<
  string,
  { label: string; look: 'open' | 'answered' | 'quiet' }
>;

const useStyles = createStyles((c) => ({
  line: { ...type.meta, lineHeight: 17, color: c.textMuted },
  strong: { fontWeight: '600' },
  link: { textDecorationLine: 'underline' },
  open: { color: c.agentInk },
  answered: { color: c.successText },
  quiet: { color: c.textMuted },
}));
