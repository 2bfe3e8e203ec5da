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
      presets={[
        { label: 'In an hour', at: inAnHour(new Date()) },
        { label: 'Tomorrow morning', at: tomorrowAt(9) },
        { label: 'Monday morning', at: nextWeekday(1, 9) },
      ]}
      onClose={onClose}
      onPick={onPick}
    />
  );
}

/** Moved up to the next five minutes. */
export function inAnHour(now: Date): Date {
  const at = new Date(now.getTime() + 3_600_000);
  at.setMinutes(Math.ceil(at.getMinutes() / 5) * 5, 0, 0);
  return at;
}
