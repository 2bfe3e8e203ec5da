/*
 * Sets how the current to-do repeats, either from a few fixed rules or on chosen days of the week.
 * A fixed rule is saved as soon as it is tapped, while the weekday picks stay in local state until
 * the button sends them. Both ways end in the same function, which closes the sheet and saves.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Recurrence } from '#/core/records/work';
import { Button } from '#/ui/controls/button';
import { Choice } from '#/ui/controls/choice';
import { Label } from '#/ui/controls/text';
import { Sheet, useSheet } from '#/ui/sheet';
import { describeRecurrence } from '../../rules/dueWords';
import { Weekdays } from '../../task/sheets/repeatSheet';
import { useTask } from '../../task/taskContext';

export function RepeatSheet({ onClose }: { onClose: () => void }) {
  return (
    <Sheet title="Repeats" onClose={onClose}>
      <RepeatBody />
    </Sheet>
  );
}

const RULES: readonly (readonly [string, Recurrence | null])[] = [
  ['Never', null],
  ['Every day', { freq: 'daily' }],
  ['Every weekday', { freq: 'weekly', weekdays: [1, 2, 3, 4, 5] }],
  ['Every month', { freq: 'monthly' }],
];

function RepeatBody() {
  const { close } = useSheet();
  const { todo, ops } = useTask();
  const { recurrence } = todo;
  // Starts from the stored days if the rule is weekly and has them, otherwise from none. A weekly
  // rule on [1, 3] opens with those two chosen, a daily one with an empty list.
  const [weekdays, setWeekdays] = useState(
    () => (recurrence?.freq === 'weekly' && recurrence.weekdays) || [],
  );
  const choose = (rule: Recurrence | null) =>
    close(() => ops.act(() => ops.save({ recurrence: rule }), rule ? 'Repeats' : "Doesn't repeat"));
  // The stored rule is a different object from the one in RULES, so comparing them with === would
  // miss a match. The descriptions are compared instead. The button is off while no day is chosen,
  // which keeps a weekly rule without days from being saved.
  return (
    <View>
      <View role="radiogroup" style={{ gap: 8 }}>
        {RULES.map(([label, rule]) => (
          <Choice
            key={label}
            // Two rules that read the same are the same.
            on={describeRecurrence(rule) === describeRecurrence(recurrence)}
            label={label}
            onPress={() => choose(rule)}
          />
        ))}
      </View>
      <Label>On these days each week</Label>
      <Weekdays chosen={weekdays} onChange={setWeekdays} />
      <Button
        full
        disabled={weekdays.length === 0}
        onPress={() => choose({ freq: 'weekly', weekdays })}
        style={{ marginTop: 14 }}
      >
        Repeat weekly
      </Button>
    </View>
  );
}
