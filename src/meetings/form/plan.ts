import type { Meeting, MeetingBody } from '#/core/records/meetings';
import { asLocal, asUtc, dayAfterWeeks, inZone, type WallTime, weekdayIn } from '../times/wallTime';

export type RepeatChoice = 'never' | 'weekly' | 'weekdays' | 'custom';

/** What a person chooses about a meeting. */
export interface Plan {
  title: string;
  /** The start as the zone's clocks show it. When the person picks another zone, the clock time stays. */
  when: { start: WallTime; zone: string };
  minutes: number;
  /** `picked` counts for "custom", beside the weekday of the start. */
  repeat: { choice: RepeatChoice; picked: number[] };
  /** After how many weeks the series ends, 0 for never, or the last day that it has: "2027-06-28". */
  end: number | string;
  remindMinutes: number | null;
  note: string;
}

export function newPlan(title: string, when: Plan['when']): Plan {
  return {
    title,
    when,
    minutes: 30,
    repeat: { choice: 'never', picked: [] },
    end: 0,
    remindMinutes: 10,
    note: '',
  };
}

export function planOf(meeting: Meeting): Plan {
  const { title, timeZone, firstStartsAt, durationMinutes, remindMinutes } = meeting;
  return {
    title,
    when: { start: asLocal(firstStartsAt, timeZone), zone: timeZone },
    minutes: durationMinutes,
    ...seriesOf(meeting),
    remindMinutes,
    note: meeting.description,
  };
}

export function seriesOf({ repeat, repeatUntil }: Pick<Schedule, 'repeat' | 'repeatUntil'>) {
  const picked = repeat?.kind === 'weekly' ? repeat.days : [];
  return { repeat: { choice: repeatChoice(picked), picked }, end: repeatUntil ?? 0 };
}

function repeatChoice(days: number[]): RepeatChoice {
  if (days.length === 0) return 'never';
  if (days.length === 1) return 'weekly';
  return days.join() === '1,2,3,4,5' ? 'weekdays' : 'custom';
}

export type Schedule = Pick<
  MeetingBody,
  'startsAt' | 'durationMinutes' | 'timeZone' | 'repeat' | 'repeatUntil'
>;

/** When the plan takes place, as the server is told. */
export function scheduleOf(plan: Plan, now: Date, meeting?: Meeting): Schedule {
  const { zone } = plan.when;
  const start = startOf(plan, meeting);
  const days = repeatDays(plan, weekdayIn(start, zone));
  return {
    startsAt: start.toISOString(),
    durationMinutes: plan.minutes,
    timeZone: zone,
    ...(days.length > 0
      ? { repeat: { kind: 'weekly', days }, repeatUntil: lastDay(plan, start, now) }
      : otherSeries(meeting)),
  };
}

/** A newer server may repeat a meeting in ways that the form doesn't know: they go back as they came. */
function otherSeries(meeting: Meeting | undefined): Pick<Schedule, 'repeat' | 'repeatUntil'> {
  if (!meeting?.repeat || meeting.repeat.kind === 'weekly') return { repeat: null, repeatUntil: null };
  const { repeat, repeatUntil } = meeting;
  return { repeat, repeatUntil };
}

function startOf({ when: { start, zone } }: Plan, meeting: Meeting | undefined): Date {
  // When clocks go back, the same clock time comes twice: an unchanged meeting keeps the one that it has.
  const kept =
    meeting?.timeZone === zone && asUtc(asLocal(meeting.firstStartsAt, zone)) === asUtc(start)
      ? meeting.firstStartsAt
      : undefined;
  return kept ? new Date(kept) : inZone(start, zone);
}

function repeatDays({ repeat: { choice, picked } }: Plan, startDay: number): number[] {
  switch (choice) {
    case 'never':
      return [];
    case 'weekly':
      return [startDay];
    case 'weekdays':
      return [1, 2, 3, 4, 5];
    case 'custom':
      return [...new Set([startDay, ...picked])].sort();
  }
}

function lastDay({ end, when }: Plan, start: Date, now: Date): string | null {
  if (typeof end === 'string') return end;
  if (end === 0) return null;
  // For a series that began long ago the weeks count from now: from its start they would be over already.
  return dayAfterWeeks(Math.max(start.getTime(), now.getTime()), end, when.zone);
}

/** Whether the times differ from those that people were told. */
export function isMoved(schedule: Schedule, meeting: Meeting): boolean {
  return (
    Date.parse(schedule.startsAt) !== Date.parse(meeting.firstStartsAt) ||
    schedule.durationMinutes !== meeting.durationMinutes ||
    schedule.timeZone !== meeting.timeZone ||
    daysOf(schedule) !== daysOf(meeting)
  );
}

function daysOf({ repeat }: Pick<Meeting, 'repeat'>): string {
  return [...(repeat?.days ?? [])].sort().join();
}
