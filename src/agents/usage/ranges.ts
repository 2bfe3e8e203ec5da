import type { DayRange } from '#/core/records/usage';

export type RangePreset = '7d' | '30d' | 'month' | 'last-month';

/** The days of a preset, of which today is the last but for "last-month". */
export function presetRange(preset: RangePreset, now = new Date()): DayRange {
  const day = (months: number, date: number) =>
    dayString(new Date(now.getFullYear(), now.getMonth() + months, date));
  const today = now.getDate();
  switch (preset) {
    case 'month':
      return { from: day(0, 1), to: day(0, today) };
    case 'last-month':
      return { from: day(-1, 1), to: day(0, 0) };
    case '7d':
      return { from: day(0, today - 6), to: day(0, today) };
    default:
      return { from: day(0, today - 29), to: day(0, today) };
  }
}

/** "2027-03-10", by the calendar where the person is. */
export function dayString(date: Date): string {
  const [month, day] = [date.getMonth() + 1, date.getDate()].map((part) => String(part).padStart(2, '0'));
  return `${date.getFullYear()}-${month}-${day}`;
}

/** The midnight with which a day like "2027-03-10" begins where the person is. */
export function dayDate(text: string): Date {
  const [year = 0, month = 1, day = 1] = text.split('-').map(Number);
  return new Date(year, month - 1, day);
}
