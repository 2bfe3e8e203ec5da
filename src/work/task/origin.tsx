/*
 * Shows where a task came from: the task it is a part of, the agent that suggested it, or the
 * message it was made from. Each block takes the task from the task context and looks names up in
 * the workspace or the task store, with a general phrase for those it can't find. The parent line
 * and the source card draw nothing for a task without such an origin, while the suggestion block
 * leaves that decision to whoever draws it.
 */
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import { conversationName, findConversation } from '#/conversations/lookup';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Strong } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { openMessage, openTask } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';
import { useSuggestion } from '../suggestion';
import { useTodosValue } from '../todos';
import { useTask } from './taskContext';

/** Leads to the task that this one is a part of. */
export function ParentLine() {
  const { c } = useTheme();
  const styles = useStyles();
  const { parentId } = useTask().todo;
  // This runs even without a parent, because hooks must be called in the same order on each draw,
  // so the early return has to stay below it. A parent that the store doesn't hold has no title
  // here: the line then says "Part of another task" and still opens it by its id.
  const title = useTodosValue(({ todos }) => todos.get(parentId ?? '')?.title);
  if (!parentId) return null;
  return (
    <Pressable
      role="button"
      hitSlop={8}
      onPress={() => openTask(parentId)}
      style={({ pressed }) => [styles.parent, pressed && styles.faded]}
    >
      <Icon name="chevron-left" size={16} color={c.textMuted} />
      <Text numberOfLines={1} style={styles.parentText}>
        {`Part of ${title ? `“${title}”` : 'another task'}`}
      </Text>
    </Pressable>
  );
}

/** Says that an agent suggested this task. The task's owner keeps or dismisses it. */
export function Suggestion() {
  const styles = useStyles();
  const { todo, access, ops } = useTask();
  const by = useWorkspaceValue(({ member }) => member(todo.suggestedBy)?.displayName ?? 'an agent');
  const decide = useSuggestion(todo.id);
  // Both buttons share this state, so neither can be pressed while the other's decision is under
  // way.
  const { busy, run } = useBusy();

  // The refresh waits for the decision, so that it loads the task as it is afterwards.
  const keep = async () => {
    await decide(true);
    await ops.refresh();
  };
  // A dismissed task is left rather than refreshed, and only once the decision went through.
  const dismiss = async () => {
    await decide(false);
    ops.leave();
  };

  return (
    <View style={styles.suggestion}>
      <Text style={styles.suggestedBy}>{`Suggested by ${by}`}</Text>
      {todo.notes.trim() !== '' && <Markdown size="small" text={todo.notes} />}
      {access.owner && (
        <View style={styles.buttons}>
          <Button size="sm" disabled={busy} onPress={() => run(keep)}>
            Keep it
          </Button>
          <Button size="sm" variant="secondary" disabled={busy} onPress={() => run(dismiss)}>
            Dismiss
          </Button>
        </View>
      )}
    </View>
  );
}

/** The message that the task was made from. */
export function SourceCard() {
  const { c } = useTheme();
  const styles = useStyles();
  const { source } = useTask().todo;
  // The source may still be missing here, since the check for it has to come after the hooks.
  const { author, place } = useWorkspaceValue((workspace) => ({
    author: workspace.member(source?.authorId)?.displayName ?? 'Someone',
    place: conversationName(workspace, findConversation(workspace, source?.roomId ?? '')),
  }));
  if (!source) return null;
  const { roomId, messageId, parentId, deleted, excerpt } = source;
  // A deleted message shows the notice even if an excerpt came along. With neither, the quote is
  // empty and its line break is left out too.
  const quote = deleted ? 'The message was deleted.' : excerpt && `“${excerpt}”`;
  return (
    <Pressable
      role="button"
      disabled={!place || deleted}
      onPress={() => openMessage(roomId, messageId, parentId)}
      style={({ pressed }) => [styles.source, pressed && styles.pressed]}
    >
      <Icon name="message-square" size={16} color={c.textMuted} style={{ marginTop: 1 }} />
      <Text numberOfLines={4} style={styles.sourceText}>
        <Strong>{author}</Strong>
        {` in ${place || 'a conversation'}`}
        {quote ? `\n${quote}` : ''}
      </Text>
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  parent: { flexDirection: 'row', alignItems: 'center', gap: 4, marginLeft: -4 },
  parentText: { ...type.body, flexShrink: 1, color: c.textMuted },
  faded: { opacity: 0.5 },
  suggestion: {
    gap: 10,
    padding: 14,
    borderWidth: 1,
    borderRadius: radius.lg,
    borderColor: c.agentLine,
    backgroundColor: c.agentWash,
  },
  suggestedBy: { ...type.body, fontWeight: '600', color: c.textStrong },
  buttons: { flexDirection: 'row', gap: 8 },
  source: {
    flexDirection: 'row',
    gap: 10,
    padding: 12,
    borderWidth: 1,
    borderRadius: radius.lg,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  pressed: { backgroundColor: c.surfaceHover },
  sourceText: { ...type.small, flex: 1, color: c.textBody },
}));
