/*
 * Picks when the task is due, by a preset or by a chosen date, with a switch for tasks that take
 * the whole day. The switch is local state that decides whether the sheet asks for a time and
 * which patch a pick saves; flipping it saves nothing by itself.
 */
import { useState } from 'react';
import { Action, ActionList } from '#/ui/controls/lists';
import { Switch } from '#/ui/controls/switch';
import { DateTimeSheet } from '#/ui/dateSheet/dateTimeSheet';
import { nextWeekday } from '#/ui/dateSheet/moments';
import { dueDefault, dueOn } from '../../rules/days';
import { useTask } from '../taskContext';

export function DueSheet({ onClose }: { onClose: () => void }) {
  const { todo, ops } = useTask();
  const [allDay, setAllDay] = useState(todo.allDay);
  return (
    <DateTimeSheet
      title="Due"
      action="Set due"
      withTime={!allDay}
      initial={todo.dueAt ? new Date(todo.dueAt) : null}
      presets={(now) => [
        { label: 'Today', at: new Date(dueDefault('today', now)) },
        { label: 'Tomorrow', at: new Date(dueDefault('tomorrow', now)) },
        { label: 'Next Monday', at: nextWeekday(now, 1, 9) },
      ]}
      onPick={async (at) => {
        // A time goes out with allDay: false, because the task may have been an all-day one until
        // now.
        ops.act(() => ops.save(allDay ? dueOn(at) : { dueAt: at.toISOString(), allDay: false }));
      }}
      onClose={onClose}
    >
      <ActionList style={{ marginBottom: 12 }}>
        <Action label="All day" trail={<Switch label="All day" on={allDay} onChange={setAllDay} />} />
      </ActionList>
    </DateTimeSheet>
  );
}
