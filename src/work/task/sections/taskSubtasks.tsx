import { Text, View } from 'react-native';
import type { Todo } from '#/core/records/work';
import { firstName, lowerFirst } from '#/core/text/format';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { leaveNext } from '#/ui/form';
import { openTask } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { StatusGlyph } from '../../pieces/statusGlyph';
import { agentStatus } from '../../rules/agentStatus';
import { stageOf } from '../../rules/stages';
import { useTodoStore, useTodosValue } from '../../todos';
import { useDraft } from '../drafts';
import { useTask } from '../taskContext';
import { Section } from './section';

/** The parts of the task. */
export function TaskSubtasks() {
  const { todo, detail, access } = useTask();
  // An empty list stands in while the detail loads, so that the hook below can run before the
  // early return.
  const loaded = detail?.subtasks ?? [];
  // A part that is ticked here shows so before the server has answered.
  const parts = useTodosValue(({ todos }) => loaded.map((part) => todos.get(part.id) ?? part));
  // New parts can be added only by an editor, to an open task that is not a pending suggestion.
  const open = access.canEdit && todo.status === 'open' && todo.suggestion !== 'pending';
  // Nothing is shown before the detail is there, as it would look like a task without parts. A
  // task that has a parent gets no section, so sub-tasks go only one level deep here.
  if (!detail || todo.parentId || (!open && parts.length === 0)) return null;
  const done = parts.filter(({ status }) => status === 'done').length;
  return (
    <Section title={parts.length > 0 ? `Sub-tasks · ${done} of ${parts.length} done` : 'Sub-tasks'}>
      {parts.map((part) => (
        <Subtask key={part.id} part={part} />
      ))}
      {open && <NewSubtask />}
    </Section>
  );
}

function Subtask({ part }: { part: Todo }) {
  const styles = useStyles();
  const { ops } = useTask();
  const store = useTodoStore();
  const { agent, line } = useWorkspaceValue((workspace) => doerOf(part, workspace));
  const { id, title } = part;
  const done = part.status === 'done';

  // A tick turns the state round: a done part is reopened, and a part in any other state becomes
  // done. The refresh waits for the update, or it could load the detail with the old status.
  const tick = () =>
    ops.act(async () => {
      await store.current().update(id, { status: done ? 'open' : 'done' });
      await ops.refresh();
    });

  // The row has two targets side by side: the glyph ticks the part and the words open it. The tick
  // is disabled only if canEdit is false; a part that does not say can be ticked.
  return (
    <View style={styles.row}>
      <Pressable
        role="checkbox"
        aria-checked={done}
        aria-label={`${done ? 'Reopen' : 'Mark done'}: ${title}`}
        disabled={part.canEdit === false}
        onPress={tick}
        style={({ pressed }) => [styles.tick, pressed && styles.pressed]}
      >
        <StatusGlyph stage={stageOf(part)} size={18} />
      </Pressable>
      <Pressable
        role="button"
        onPress={() => openTask(id)}
        style={({ pressed }) => [styles.words, pressed && styles.pressed]}
      >
        <Text style={[styles.title, done && styles.done]}>{title}</Text>
        {line ? <Text style={[styles.doer, agent && styles.agent]}>{line}</Text> : null}
      </Pressable>
    </View>
  );
}

/** Who works on the part, and how an agent's work stands. */
function doerOf(part: Todo, { member }: WorkspaceContext): { agent: boolean; line: string } {
  // Undefined both when the part has no agent and when that agent is not found among the members.
  const agent = member(part.agent?.memberId);
  const status = agent && agentStatus(part, member);
  // Used only if there is no agent status to show. Several people are joined with commas, and with
  // nobody assigned the line is empty and the row leaves it out.
  const names = (part.assigneeIds ?? []).map((id) => firstName(member(id)?.displayName));
  return {
    agent: agent !== undefined,
    line: status ? `${agent.displayName} · ${lowerFirst(status.label)}` : names.join(', '),
  };
}

/**
 * Adds a part under the current task. The Add button appears once something other than spaces is
 * typed, but the keyboard can submit at any time.
 */
function NewSubtask() {
  const { todo, ops } = useTask();
  const store = useTodoStore();
  const draft = useDraft('sub-task');
  const add = () => {
    // Catches the keyboard's send key on an empty field, where there is no button to disable.
    if (!draft.trimmed) return;
    draft.send(async (title) => {
      // If creating fails, the error leaves this callback here, so neither the form nor the detail
      // is touched as though the part existed.
      await store.current().create({ title, parentId: todo.id });
      leaveNext(draft.form, title);
      // Not awaited, so sending counts as finished without waiting for the reload.
      ops.refresh();
    });
  };
  // The submit behavior keeps the focus in the field after sending, so several parts can be typed
  // one after the other.
  return (
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 6 }}>
      <Input
        aria-label="New sub-task"
        placeholder="Add a sub-task"
        maxLength={500}
        returnKeyType="send"
        submitBehavior="submit"
        value={draft.text}
        onChangeText={draft.change}
        onSubmitEditing={add}
        style={{ flex: 1 }}
      />
      {draft.trimmed !== '' && (
        <Button busy={draft.busy} onPress={add} style={{ alignSelf: 'center' }}>
          Add
        </Button>
      )}
    </View>
  );
}

/**
 * The tick area is 40 wide around a glyph of 18, which leaves (40 - 18) / 2 = 11 on each side. The
 * row's margin of -11 takes that back, so the glyph lines up with the section's left edge. A
 * change to either size needs a new margin.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', marginLeft: -11 },
  tick: { width: 40, height: 44, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.5 },
  words: { flex: 1, minHeight: 44, justifyContent: 'center', gap: 2, paddingVertical: 7 },
  title: { ...type.body, color: c.textStrong },
  done: { color: c.textFaint, textDecorationLine: 'line-through' },
  doer: { ...type.meta, color: c.textMuted },
  agent: { color: c.agentInk },
}));
