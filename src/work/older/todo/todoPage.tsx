/*
 * Lays out the whole page of one to-do, from its title and source message through its details,
 * notes and links to its records and activity. The parts take no props from the page: each reads
 * the same to-do from the task context and saves through its ops, so an edit in one shows in the
 * others. Larger edits open a sheet by name through ops.open. Some parts need the task's detail,
 * which may not be there yet, and stay hidden until it is.
 */
import { Text, View } from 'react-native';
import type { Priority } from '#/core/records/work';
import { firstName } from '#/core/text/format';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { PageWithFields } from '#/platform/pageWithFields';
import { Button, IconButton } from '#/ui/controls/button';
import { Segmented } from '#/ui/controls/segmented';
import { Strong } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { NavBar } from '#/ui/navBar';
import { goBack, openMessage } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, radius, serif, type } from '#/ui/tokens';
import { formatDue } from '../../rules/dueWords';
import { InlineText } from '../../task/inlineText';
import { StatePill } from '../../task/panels/statePill';
import { Section } from '../../task/sections/section';
import { useTask } from '../../task/taskContext';
import { taskStateLabel, taskStateTone } from '../../task/words';
import { useTodosValue } from '../../todos';
import { DoneToggle } from '../doneToggle';
import { TodoRow } from '../todoRow';
import { TodoActivity } from './activity';
import { AgentCard } from './agentCard';
import { Dependencies } from './dependencies';
import { Details } from './details';
import { Records } from './records';

export function TodoPage() {
  const styles = useStyles();
  const { todo, detail, ops } = useTask();
  const now = useNow();
  const { status, dueAt, allDay } = todo;
  // Comes from the detail, not from the to-do itself, so the pill below is missing until the
  // detail is there.
  const state = detail?.todo.state;
  // In the bar "Done" wins over a due date, and an open to-do without a date gets no due text. The
  // keep keys of the title and the notes join the to-do's id with the field's name, so no two
  // fields or to-dos share one.
  return (
    <View style={styles.screen}>
      <NavBar
        title="To-do"
        sub={status === 'done' ? 'Done' : dueAt && `Due ${formatDue(dueAt, allDay, now)}`}
        onBack={goBack}
        actions={<IconButton icon="ellipsis" label="More" onPress={() => ops.open('more')} />}
      />
      <PageWithFields bottomOffset={24} contentContainerStyle={styles.page}>
        <Title />
        <SourceCard />
        <AgentPart />
        <Section title="Details">
          <Details />
        </Section>
        <Section title="Priority">
          <PriorityPicker />
        </Section>
        <Section title="Notes">
          <InlineText
            keep={`task:${todo.id}:notes`}
            untrimmed
            label="Notes"
            placeholder="Add notes"
            maxLength={20_000}
            value={todo.notes}
            onSave={(notes) => ops.save({ notes })}
            style={styles.notes}
          />
        </Section>
        <Dependencies />
        <Subtasks />
        {state && <StatePill tone={taskStateTone(state)}>{taskStateLabel(state)}</StatePill>}
        <Records />
        <TodoActivity />
      </PageWithFields>
    </View>
  );
}

function Title() {
  const styles = useStyles();
  const { todo, ops } = useTask();
  const done = todo.status === 'done';
  // The new status is worked out from the current one: "done" goes to "open" with the toast
  // "Reopened", and any other status goes to "done".
  const toggle = () =>
    ops.act(() => ops.save({ status: done ? 'open' : 'done' }), done ? 'Reopened' : 'Done');
  return (
    <View style={styles.head}>
      <View style={styles.toggle}>
        <DoneToggle todo={todo} size={26} ring={2} onPress={toggle} />
      </View>
      <View style={{ flex: 1 }}>
        <InlineText
          keep={`task:${todo.id}:title`}
          required
          oneLine
          label="Title"
          maxLength={500}
          value={todo.title}
          onSave={(title) => ops.save({ title })}
          style={styles.title}
        />
      </View>
    </View>
  );
}

/** The message that the to-do was made from. */
function SourceCard() {
  const { c } = useTheme();
  const styles = useStyles();
  const { source } = useTask().todo;
  const author = useWorkspaceValue(({ member }) => firstName(member(source?.authorId)?.displayName));
  // The return has to follow the hooks, which is why the author is looked up above with source?.
  // although there may be no source.
  if (!source) return null;
  const { roomId, messageId, parentId, deleted, excerpt } = source;
  // The card of a deleted message stays, but it can't be pressed, and a fixed text replaces the
  // excerpt.
  return (
    <Pressable
      role="link"
      disabled={deleted}
      onPress={() => openMessage(roomId, messageId, parentId)}
      style={({ pressed }) => [styles.source, pressed && styles.pressed]}
    >
      <Icon name="message-square" size={16} color={c.textMuted} style={{ marginTop: 1 }} />
      <Text numberOfLines={3} style={styles.sourceText}>
        <Strong>{`${author}: `}</Strong>
        {deleted ? 'the message was deleted.' : excerpt}
      </Text>
    </Pressable>
  );
}

/** The agent that the to-do was handed to, or the way to hand it to one. */
function AgentPart() {
  const { todo, access, ops } = useTask();
  const { agent, status } = todo;
  const member = useWorkspaceValue((workspace) => workspace.member(agent?.memberId));
  // Needs both the agent record and its member. If the member can't be found, the code goes on to
  // the button, as though the to-do had not been handed over.
  if (agent && member) return <AgentCard agent={agent} member={member} />;
  // Handing off takes an unfinished to-do and a viewer who is its owner or assignee, the same
  // condition that Dependencies sets for adding a link.
  if (status === 'done' || !(access.owner || access.assigned)) return null;
  return (
    <Button full variant="agent" icon="agent" onPress={() => ops.open('handoff')}>
      Hand off to an agent
    </Button>
  );
}

/**
 * The order here is the order of the segments.
 */
const PRIORITIES: readonly (readonly [Priority, string])[] = [
  ['high', 'High'],
  ['normal', 'Normal'],
  ['low', 'Low'],
];

function PriorityPicker() {
  const { todo, ops } = useTask();
  return (
    <Segmented
      value={todo.priority}
      options={PRIORITIES}
      onChange={(priority) => {
        // Picking the priority that is already set saves nothing.
        if (priority !== todo.priority) ops.act(() => ops.save({ priority }));
      }}
      style={{ marginHorizontal: 0 }}
    />
  );
}

function Subtasks() {
  // The loaded list decides which parts appear and in what order. The shared store just supplies a
  // newer copy of a part with the same id, so a sub-task that is in the store alone is not shown
  // here.
  const loaded = useTask().detail?.subtasks ?? [];
  // A part that is ticked here shows so before the server has answered.
  const parts = useTodosValue(({ todos }) => loaded.map((part) => todos.get(part.id) ?? part));
  if (parts.length === 0) return null;
  // Counted from the merged parts, so the title agrees with the rows. With three parts, one loaded
  // as done and another just ticked in the store, it reads "2 of 3".
  const done = parts.filter(({ status }) => status === 'done').length;
  // The margin of -16 cancels the page's padding of 16, so the rows can reach the edges. The two
  // numbers have to change together.
  return (
    <Section title={`Sub-tasks · ${done} of ${parts.length}`}>
      <View style={{ marginHorizontal: -16 }}>
        {parts.map((part) => (
          <TodoRow key={part.id} todo={part} />
        ))}
      </View>
    </Section>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  page: { gap: 20, padding: 16, paddingBottom: 64 },
  head: { flexDirection: 'row', gap: 20 },
  toggle: { paddingTop: 8 },
  title: { ...serif(24, 1.2), color: c.textStrong },
  source: {
    flexDirection: 'row',
    gap: 10,
    padding: 12,
    borderRadius: radius.lg,
    backgroundColor: c.surfaceSunken,
  },
  pressed: { backgroundColor: c.surfaceHover },
  sourceText: { ...type.small, flex: 1, color: c.textBody },
  notes: { fontFamily: fonts.sans, fontSize: 15.5, lineHeight: 23, color: c.textBody },
}));
