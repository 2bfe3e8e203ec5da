import type { Meeting, MeetingResponse } from '#/core/records/meetings';
import { daysAgo, joinNames, plural, WEEKDAYS } from '#/core/text/format';
import { timeZone } from '#/platform/locale';
import { formatDate } from '#/ui/dateSheet/moments';
import { asLocal, asUtc, daysAhead, type Instant, type WallTime } from './wallTime';

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
const DAY_MINUTES = 1440;

type Shape = Parameters<typeof formatDate>[1];

/** A reading in the phone's language. */
export function formatWall(wall: WallTime, shape: Shape): string {
  return formatDate(new Date(asUtc(wall)), shape, 'UTC');
}

/** "3:05 PM" or "15:05", as the phone's language has it. */
export function clockOf(instant: Instant, zone = timeZone()): string {
  return clock(asLocal(instant, zone));
}

/** The time of day, without the date. */
export function clock(wall: WallTime): string {
  return unbroken(formatWall(wall, 'time'));
}

/** Keeps what belongs together on one line, such as "3:05" and "PM". */
export function unbroken(text: string): string {
  return text.replace(/\s/g, '\u00a0');
}

/** "Today, 3:00 PM–3:30 PM" */
export function meetingWhen({ startsAt, endsAt }: Meeting, now: Date, zone = timeZone()): string {
  const days = daysAhead(startsAt, now, zone);
  const day =
    days === 0
      ? 'Today'
      : days === 1
        ? 'Tomorrow'
        : formatWall(asLocal(startsAt, zone), 'day').replace(',', '');
  return `${day}, ${clockOf(startsAt, zone)}–${clockOf(endsAt, zone)}`;
}

/** "9:00 AM in New York", unless the clocks of both zones show the same. */
export function meetingTheirTime(meeting: Meeting, viewerZone = timeZone()): string | null {
  const [theirs, own] = [meeting.timeZone, viewerZone].map((zone) => asLocal(meeting.startsAt, zone));
  if (!theirs || !own || asUtc(theirs) === asUtc(own)) return null;
  const city = meeting.timeZone.split('/').at(-1)?.replaceAll('_', ' ');
  return `${clock(theirs)} in ${city}`;
}

/** "Every weekday", "Weekly on Mondays and Wednesdays". Newer servers may repeat in ways that have no days. */
export function meetingRepeat({ repeat }: Pick<Meeting, 'repeat'>): string | null {
  if (repeat?.kind !== 'weekly' || repeat.days.length === 0) return null;
  if (repeat.days.length === 7) return 'Every day';
  if (repeat.days.join() === '1,2,3,4,5') return 'Every weekday';
  return `Weekly on ${joinNames(repeat.days.map((day) => `${WEEKDAYS[day]}s`))}`;
}

/** "2 going · 3 haven't answered" */
export function meetingAnswers({ invitees }: Pick<Meeting, 'invitees'>): string {
  const count = (answer: MeetingResponse) => invitees.filter(({ response }) => response === answer).length;
  const silent = count('none');
  const words = [
    [count('yes'), 'going'],
    [count('maybe'), 'maybe'],
    [count('no'), "can't"],
    [silent, `${silent === 1 ? "hasn't" : "haven't"} answered`],
  ] as const;
  const answers = words
    .filter(([people]) => people > 0)
    .map(([people, word]) => unbroken(`${people} ${word}`));
  return answers.join(' · ') || 'Nobody invited by name';
}

/** Whether people can join the meeting now. */
export function meetingOpen(meeting: Meeting, now: Date): boolean {
  if (meeting.status === 'cancelled') return false;
  if (meeting.huddleId) return true;
  const closesAt = Date.parse(meeting.endsAt) + HOUR_MS;
  return Date.parse(meeting.opensAt) <= now.getTime() && now.getTime() <= closesAt;
}

/** "in 5 min", "in 1 hour", "in 3 days" */
export function meetingUntil({ startsAt }: Pick<Meeting, 'startsAt'>, now: Date): string {
  const minutes = Math.round((Date.parse(startsAt) - now.getTime()) / MINUTE_MS);
  if (minutes <= 0) return 'now';
  if (minutes < 60) return `in ${minutes} min`;
  if (minutes >= 2 * DAY_MINUTES) return `in ${Math.round(minutes / DAY_MINUTES)} days`;
  return `in ${plural(Math.round(minutes / 60), 'hour')}`;
}

/** The heading over what happens on one day, by the phone's calendar. */
export function dayHeading(time: Instant, now: Date): string {
  const day = new Date(time);
  const ago = daysAgo(day, now);
  if (ago === 0) return 'Today';
  if (ago === 1) return 'Yesterday';
  if (ago === -1) return 'Tomorrow';
  return formatDate(day, day.getFullYear() === now.getFullYear() ? 'fullDay' : 'fullDayAndYear');
}

/** How long a huddle took: "40 s", "25 min", "1 h 5 min". */
export function lengthLabel(seconds: number): string {
  const whole = Math.max(0, Math.round(seconds));
  if (whole < 60) return `${whole} s`;
  const minutes = Math.round(whole / 60);
  if (minutes < 60) return `${minutes} min`;
  return hoursAndMinutes(minutes);
}

/** How long a meeting is planned for: "45 min", "1 hour", "1 h 30 min". */
export function durationLabel(minutes: number): string {
  if (minutes < 60) return `${minutes} min`;
  return minutes % 60 === 0 ? plural(minutes / 60, 'hour') : hoursAndMinutes(minutes);
}

function hoursAndMinutes(minutes: number): string {
  const rest = minutes % 60;
  return `${Math.floor(minutes / 60)} h${rest ? ` ${rest} min` : ''}`;
}
