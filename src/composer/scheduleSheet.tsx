/*
 * Asks for the time at which to send a message, with three presets worked out from the `now` that
 * the date sheet passes in.
 */
import { DateTimeSheet } from '#/ui/dateSheet/dateTimeSheet';
import { nextWeekday, tomorrowAt } from '#/ui/dateSheet/moments';

interface ScheduleSheetProps {
  onClose: () => void;
  /** The sheet stays when it fails. */
  onPick: (at: Date) => Promise<void>;
}

export function ScheduleSheet({ onClose, onPick }: ScheduleSheetProps) {
  return (
    <DateTimeSheet
      title="Schedule message"
      sub="It's sent then, even if this phone is off"
      action="Schedule"
      presets={(now) => [
        { label: 'In an hour', at: inAnHour(now) },
        { label: 'Tomorrow morning', at: tomorrowAt(now, 9) },
        { label: 'Monday morning', at: nextWeekday(now, 1, 9) },
      ]}
      onClose={onClose}
      onPick={onPick}
    />
  );
}

/** Moved up to the next five minutes. */
export function inAnHour(now: Date): Date {
  const at = new Date(now.getTime() + 3_600_000);
  // 10:58:40 gives 11:58:40, and 58 rounds up to 60, which `setMinutes` carries over to 12:00.
  // Seconds are dropped, not rounded: 10:55:30 gives 11:55:00.
  at.setMinutes(Math.ceil(at.getMinutes() / 5) * 5, 0, 0);
  return at;
}
