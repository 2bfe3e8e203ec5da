/*
 * Sets how often the task comes round, on which weekdays, and whether its agent then starts by
 * itself. The choices begin as the task has them and stay local until Save, which turns them into
 * one patch. What doesn't apply to the chosen frequency is hidden and left out of the patch, but
 * remembered while the sheet is open. A task without a due date can only be set not to repeat,
 * since the repeat counts from that date.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { Recurrence, TodoPatch } from '#/core/records/work';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Choices } from '#/ui/choices';
import { Choice } from '#/ui/controls/choice';
import { Hint, Label } from '#/ui/controls/text';
import { Pressable } from '#/ui/pressable';
import { Sheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';
import { SheetSubmit } from '../../pieces/sheetSubmit';
import { formatDue, WEEKDAYS } from '../../rules/dueWords';
import { useTask } from '../taskContext';

/**
 * The task itself has no 'none': there, a missing recurrence says it.
 */
type Frequency = 'none' | Recurrence['freq'];

const FREQUENCIES: readonly (readonly [Frequency, string])[] = [
  ['none', "Doesn't repeat"],
  ['daily', 'Every day'],
  ['weekly', 'Every week, on…'],
  ['monthly', 'Every month'],
];

export function RepeatSheet({ onClose }: { onClose: () => void }) {
  const today = useToday();
  const { dueAt, allDay } = useTask().todo;
  return (
    <Sheet
      full
      title="Repeat"
      sub={dueAt ? `From ${formatDue(dueAt, allDay, today)}` : undefined}
      onClose={onClose}
    >
      <RepeatForm />
    </Sheet>
  );
}

function RepeatForm() {
  const { todo, ops } = useTask();
  const { dueAt, recurrence, agent } = todo;
  const [frequency, setFrequency] = useState<Frequency>(recurrence?.freq ?? 'none');
  // Without weekdays of its own, the task offers the day on which it is due, in the phone's time
  // zone: a Wednesday gives [3], as getDay counts from Sunday as 0. The initial value is worked
  // out once, so a due date that changes later doesn't move the choice.
  const [weekdays, setWeekdays] = useState(
    () => recurrence?.weekdays ?? (dueAt ? [new Date(dueAt).getDay()] : []),
  );
  const [autoStart, setAutoStart] = useState(todo.autoStart);
  // Decides both whether the question is shown and whether its answer is sent, so the two can't
  // differ. As a constant it also lets the compiler know below that the agent isn't null.
  const starts = frequency !== 'none' && agent !== null;

  const patch = (): TodoPatch => {
    // An explicit null takes the repeat away; a patch without the field would say nothing about
    // it.
    if (frequency === 'none') return { recurrence: null };
    // Weekdays go along only with 'weekly', even if some were chosen before switching to another
    // frequency. Where no agent would start, the spread of false adds no field, so autoStart isn't
    // mentioned at all.
    return {
      recurrence: frequency === 'weekly' ? { freq: frequency, weekdays } : { freq: frequency },
      ...(starts && { autoStart }),
    };
  };

  return (
    <View style={{ gap: 8 }}>
      {!dueAt && (
        <Hint style={{ marginTop: 0, marginBottom: 4 }}>
          Set a due date and time first: it repeats from there.
        </Hint>
      )}
      <Choices
        value={frequency}
        options={FREQUENCIES.map(([value, label]) => ({
          value,
          label,
          disabled: !dueAt && value !== 'none',
        }))}
        onPick={setFrequency}
      />
      {frequency === 'weekly' && <Weekdays chosen={weekdays} onChange={setWeekdays} />}
      {starts && <Start agentId={agent.memberId} automatic={autoStart} onChange={setAutoStart} />}
      <View style={{ marginTop: 12 }}>
        <SheetSubmit
          label="Save"
          disabled={frequency === 'weekly' && weekdays.length === 0}
          work={() => ops.save(patch())}
        />
      </View>
    </View>
  );
}

interface WeekdaysProps {
  chosen: readonly number[];
  onChange: (weekdays: number[]) => void;
}

/**
 * Holds no state: each press hands the full new list to the caller. It may hand over an empty one,
 * which the form answers by disabling Save.
 */
export function Weekdays({ chosen, onChange }: WeekdaysProps) {
  const styles = useStyles();
  return (
    <View style={styles.week}>
      {WEEKDAYS.map((name, day) => {
        // The position in WEEKDAYS is the number that is stored, so the names have to stand in
        // getDay's order, from Sunday.
        const on = chosen.includes(day);
        // Sorting keeps the order of the week, whatever the order of the presses: [3, 5] and then
        // Monday gives [1, 3, 5]. The comparison is by number, as sort would otherwise compare
        // text.
        return (
          <Pressable
            key={name}
            role="checkbox"
            aria-checked={on}
            onPress={() =>
              onChange(on ? chosen.filter((other) => other !== day) : [...chosen, day].sort((a, b) => a - b))
            }
            style={({ pressed }) => [styles.day, on && styles.dayOn, pressed && styles.pressed]}
          >
            <Text numberOfLines={1} style={[styles.dayName, on && styles.dayNameOn]}>
              {name}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

interface StartProps {
  agentId: string;
  automatic: boolean;
  onChange: (automatic: boolean) => void;
}

/** Who sets the agent to work whenever the task comes round. */
function Start({ agentId, automatic, onChange }: StartProps) {
  // Read from the workspace, since the task's agent is passed on by its id alone.
  const name = useWorkspaceValue(({ displayName }) => displayName(agentId));
  return (
    <View role="radiogroup" style={{ gap: 8 }}>
      <Label style={{ marginBottom: 0 }}>When it comes round</Label>
      <Choice on={!automatic} label="Remind me, and I start it" onPress={() => onChange(false)} />
      <Choice on={automatic} label={`Start ${name} automatically`} onPress={() => onChange(true)} />
    </View>
  );
}

const useStyles = createStyles((c) => ({
  week: { flexDirection: 'row', gap: 5 },
  day: {
    flex: 1,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: radius.lg,
    borderColor: c.lineStrong,
    backgroundColor: c.surfaceRaised,
  },
  dayOn: { borderColor: c.actionPrimaryBg, backgroundColor: c.actionPrimaryBg },
  pressed: { opacity: 0.7 },
  dayName: { ...type.small, fontWeight: '600', color: c.textBody },
  dayNameOn: { color: c.actionPrimaryText },
}));
