/*
 * Shows the history of a to-do, comments and events alike, by giving the shared `Activity` its own
 * way to draw an entry. Each event becomes a line with name and time above a text. That text is
 * what somebody wrote or, failing that, a fixed phrase for the kind of event.
 */
import { Text } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import type { TaskEvent, TaskEventKind } from '#/core/records/work';
import { firstName, formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Strong } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { Activity, ActivityEntry } from '../../task/sections/activity';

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

/**
 * `Entry` is defined once at module level. An inline function would be a new component type on
 * each render and would remount all entries.
 */
export function TodoActivity() {
  return <Activity Entry={Entry} send="Post" />;
}

/**
 * A written body wins over the phrase: `blocked` with a body shows the body, and without one “Is
 * blocked”. The last fallback covers a kind that arrives at run time but has no phrase in the
 * table.
 */
function Entry({ event: { authorId, kind, body, createdAt } }: { event: TaskEvent }) {
  const styles = useStyles();
  const today = useToday();
  const author = useWorkspaceValue(({ member }) => member(authorId));
  // An event without an author gets the fixed name. One whose author is not known in the workspace
  // reads “Someone”, and `ActivityEntry` then gets no member.
  const name = authorId ? (author?.displayName ?? 'Someone') : 'Wickloft';
  // Comments and progress are people's or agents' own words and keep the full colour. All other
  // kinds are muted, even when they have a body.
  const said = kind === 'comment' || kind === 'progress';
  return (
    <ActivityEntry author={author} name={name}>
      <Text style={styles.head}>
        <Strong>{firstName(name)}</Strong>
        {` · ${formatTime(createdAt, today)}`}
      </Text>
      <Markdown size="small" muted={!said} text={body || WORDS[kind] || ''} />
    </ActivityEntry>
  );
}

const useStyles = createStyles((c) => ({
  head: { ...type.meta, color: c.textMuted },
}));
