/*
 * Draws one task of a list: a checkbox that switches it between done and open, a body that opens
 * it when pressed, and below them the decisions that wait on the member. The item is read once
 * into a few values, and the run to approve is the one that matters most: it sets the words before
 * the title, the title's line limit and whether the decision shows. The checkbox and the decisions
 * get the same `onChanged`, so the row changes its task only by the caller loading the lists
 * again.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { WorkItem } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openTask } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { NeedBadge } from '../pieces/needs';
import { StatusGlyph, StatusPill } from '../pieces/statusGlyph';
import { asksYou, needLabel } from '../rules/needs';
import { STAGE_NAMES, stageOf } from '../rules/stages';
import { RunDecision, SuggestionDecision } from './decide';
import { useSetDone } from './setDone';
import { useStandsStill } from './standStill';
import { TaskMeta } from './taskMeta';

interface TaskRowProps {
  item: WorkItem;
  /** The project in whose view this stands. */
  inProject: string | null;
  /** The caller loads its lists again. */
  onChanged: () => void;
}

/** One task of a list, with what can be decided about it right there. */
export function TaskRow({ item, inProject, onChanged }: TaskRowProps) {
  const styles = useStyles();
  const { task } = item;
  const done = task.status === 'done';
  const suggested = task.suggestion === 'pending';
  // Set only while the approval is still wanted: a task marked `approve` that has since been done
  // gives undefined here, and so no decision is shown.
  const run = asksYou(item) && item.needsYou === 'approve' ? task.agent?.run : undefined;
  // With a run the title starts with words like "Ana asks Bot: "; without one `request` is
  // undefined and draws nothing.
  const { mine, request } = useWorkspaceValue(({ me, member }) => ({
    mine: task.ownerId === me.id,
    request:
      run &&
      `${member(run.requestedBy)?.displayName ?? 'Someone'} asks ${
        member(task.agent?.memberId)?.displayName ?? 'its agent'
      }: `,
  }));
  // The keys on the decisions make React mount a new one for another run or task, so no state is
  // carried over between them.
  return (
    <View>
      <View style={styles.row}>
        <Tick item={item} onChanged={onChanged} />
        <Pressable
          role="button"
          onPress={() => openTask(task.id)}
          style={({ pressed }) => [styles.body, pressed && styles.pressed]}
        >
          <View style={styles.head}>
            {task.unread && <View role="img" aria-label="Changed since you looked" style={styles.dot} />}
            <Text
              // What is approved has to be read in full.
              numberOfLines={run ? undefined : 3}
              style={[styles.title, task.unread && styles.unread, done && styles.done]}
            >
              {request}
              {task.title}
            </Text>
          </View>
          <TaskMeta item={item} inProject={inProject} first={<Standing item={item} />} />
        </Pressable>
      </View>
      {run && <RunDecision key={run.id} runId={run.id} title={task.title} onChanged={onChanged} />}
      {suggested && mine && <SuggestionDecision key={task.id} taskId={task.id} onChanged={onChanged} />}
    </View>
  );
}

/** What a task wants of the member, or where it stands. A suggested one stands nowhere yet. */
function Standing({ item }: { item: WorkItem }) {
  const { task, statusName } = item;
  // A need goes before the stage, so a blocked task that waits on the member gets the badge and
  // not the pill.
  if (asksYou(item)) return <NeedBadge>{needLabel(item)}</NeedBadge>;
  if (task.suggestion === 'pending') return null;
  const stage = stageOf(task);
  return <StatusPill stage={stage} name={statusName ?? STAGE_NAMES[stage] ?? stage} />;
}

function Tick({ item: { task }, onChanged }: Pick<TaskRowProps, 'item' | 'onChanged'>) {
  const styles = useStyles();
  const setDone = useSetDone(task, onChanged);
  const pointerEvents = useStandsStill() ? 'auto' : 'none';
  /** The task whose last press the server hasn't answered yet: the row may show another one by then. */
  const [waitingId, setWaitingId] = useState<string>();
  // Taken when drawn, so a press asks for the opposite of what the member saw.
  const done = task.status === 'done';
  const press = async () => {
    // Set before the wait, so that the tick fades at once.
    setWaitingId(task.id);
    await setDone(!done);
    // Clears only its own mark. If the row has moved on from task A to B and B was pressed too,
    // A's answer finds B's id here and leaves it.
    setWaitingId((id) => (id === task.id ? undefined : id));
  };
  return (
    <Pressable
      role="checkbox"
      aria-checked={done}
      aria-label={`${done ? 'Reopen' : 'Mark done'}: ${task.title}`}
      disabled={task.canEdit === false || task.suggestion === 'pending'}
      onPress={press}
      style={({ pressed }) => [
        styles.tick,
        { pointerEvents },
        (pressed || waitingId === task.id) && styles.waiting,
      ]}
    >
      <StatusGlyph stage={stageOf(task)} size={21} />
    </Pressable>
  );
}

/**
 * The tick's box of 52 leaves (52 − 21) / 2 = 15.5 on each side of its glyph, which is why `body`
 * needs no padding on the left.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row' },
  tick: { width: 52, height: 46, alignItems: 'center', justifyContent: 'center' },
  waiting: { opacity: 0.45 },
  body: { flex: 1, gap: 5, paddingVertical: 12, paddingRight: 16 },
  pressed: { opacity: 0.6 },
  head: { flexDirection: 'row', gap: 8 },
  dot: { width: 7, height: 7, marginTop: 7.5, borderRadius: 3.5, backgroundColor: c.controlChecked },
  title: { ...type.bodyLg, fontSize: 15.5, color: c.textStrong, flex: 1 },
  unread: { fontWeight: '600' },
  done: { color: c.textFaint, textDecorationLine: 'line-through' },
}));
