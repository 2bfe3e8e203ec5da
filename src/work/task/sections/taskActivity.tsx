import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import type { TaskEvent } from '#/core/records/work';
import { formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Button } from '#/ui/controls/button';
import { Spinner } from '#/ui/controls/marks';
import { Strong } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useDraft } from '../drafts';
import { describeEvent } from '../eventWords';
import { useTask } from '../taskContext';
import { DraftInput } from './draftInput';
import { Section } from './section';

/** What happened to the task, and the comments on it. */
export function TaskActivity() {
  const { detail } = useTask();
  return (
    <Section title="Activity">
      <View style={{ gap: 16 }}>
        {detail ? (
          detail.events.map((event) => <Entry key={event.id} event={event} />)
        ) : (
          <Spinner size={16} />
        )}
        <NewComment />
      </View>
    </Section>
  );
}

function Entry({ event }: { event: TaskEvent }) {
  const styles = useStyles();
  const today = useToday();
  const { authorId, forId, kind, createdAt } = event;
  const { author, onBehalf } = useWorkspaceValue(({ member }) => ({
    author: member(authorId),
    onBehalf: forId ? ` for ${member(forId)?.displayName ?? 'someone'}` : '',
  }));
  const name = author?.displayName ?? (kind === 'git' ? 'GitHub' : 'Wickloft');
  const { line, body } = describeEvent(event, author?.kind);
  return (
    <View style={styles.entry}>
      <Avatar name={name} handle={author?.handle} kind={author?.kind} photo={author?.photoUrl} size={26} />
      <View style={styles.words}>
        <Text style={styles.head}>
          <Strong>{name}</Strong>
          {`${onBehalf} · ${formatTime(createdAt, today)}`}
        </Text>
        {line ? <Text style={styles.line}>{line}</Text> : null}
        {body && <Markdown size="small" text={body} />}
      </View>
    </View>
  );
}

function NewComment() {
  const { todo, ops } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const comment = useDraft('comment');
  return (
    <View style={{ gap: 10 }}>
      <DraftInput draft={comment} maxLength={8000} aria-label="Add a comment" placeholder="Add a comment" />
      <Button
        size="sm"
        disabled={!comment.trimmed}
        busy={comment.busy}
        onPress={() => comment.send((body) => ops.detailed(api.commentTodo(todo.id, body)))}
      >
        Comment
      </Button>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  entry: { flexDirection: 'row', gap: 10 },
  words: { flex: 1, gap: 3, paddingTop: 4 },
  head: { ...type.small, color: c.textMuted },
  line: { ...type.small, color: c.textMuted },
}));
