import { Text, View } from 'react-native';
import type { TaskEvent, TaskEventKind } from '#/core/records/work';
import { firstName, formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Button } from '#/ui/controls/button';
import { Spinner } from '#/ui/controls/marks';
import { Strong } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useDraft } from '../../task/drafts';
import { DraftInput } from '../../task/sections/draftInput';
import { Section } from '../../task/sections/section';
import { useTask } from '../../task/taskContext';

/** What an event says when nobody wrote anything to it. */
const WORDS: Readonly<Record<TaskEventKind, string>> = {
  comment: '',
  progress: '',
  created: 'Created it',
  assigned: 'Assigned it',
  unassigned: 'Unassigned it',
  handoff: 'Handed it to an agent',
  send_back: 'Sent it back',
  taken_back: 'Took it back',
  blocked: 'Is blocked',
  completed: 'Finished',
  failed: "Couldn't finish",
  plan: 'Proposed a plan',
  plan_approved: 'Approved the plan',
  plan_discarded: 'Discarded the plan',
  done: 'Marked it done',
  reopened: 'Reopened it',
  recurred: 'It came round again',
  suggested: 'Suggested it',
  moved: 'Moved it to',
  unblocked: 'Unblocked it',
  subtask: 'Added a sub-task',
  planning: 'Asked agents to plan it',
  plan_ready: 'Brought back a plan',
  plan_escalated: 'Stopped planning without a plan',
  plan_sent_back: 'Sent the plan back',
  plan_stopped: 'Stopped the planning',
  git: '',
};

/** What happened to the to-do, and the comments on it. */
export function Activity() {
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

function Entry({ event: { authorId, kind, body, createdAt } }: { event: TaskEvent }) {
  const styles = useStyles();
  const today = useToday();
  const author = useWorkspaceValue(({ member }) => member(authorId));
  const name = authorId ? (author?.displayName ?? 'Someone') : 'Wickloft';
  const said = kind === 'comment' || kind === 'progress';
  return (
    <View style={styles.entry}>
      <Avatar name={name} handle={author?.handle} kind={author?.kind} photo={author?.photoUrl} size={26} />
      <View style={styles.words}>
        <Text style={styles.head}>
          <Strong>{firstName(name)}</Strong>
          {` · ${formatTime(createdAt, today)}`}
        </Text>
        <Text style={[styles.body, said && styles.said]}>{body || WORDS[kind]}</Text>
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
        Post
      </Button>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  entry: { flexDirection: 'row', gap: 10 },
  words: { flex: 1, gap: 3, paddingTop: 4 },
  head: { ...type.meta, color: c.textMuted },
  body: { ...type.body, color: c.textMuted },
  said: { color: c.textBody },
}));
