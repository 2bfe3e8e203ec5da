/*
 * One wording for times, days, sizes and names on every screen. The words are US English whatever the
 * phone's language, so they are put together here and not by the platform's formatter.
 */

type Time = string | number | Date;
type MaybeTime = Time | null | undefined;

const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY_MS = 86_400_000;

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];
/** In the order of `getDay()`. */
export const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

/**
 * The time in lists: "9:05 AM" today, then "Yesterday", "Mar 2", "Dec 30, 2024". Screens take `now` from
 * `useToday`, here and below: they may stay open over midnight.
 */
export function formatTime(time: MaybeTime, now: Date): string {
  const date = parse(time);
  if (!date) return '';
  return daysAgo(date, now) === 0 ? clock(date) : pastDay(date, now);
}

/** The same with "Today, 9:05 AM" for today. */
export function formatDay(time: MaybeTime, now: Date): string {
  const date = parse(time);
  if (!date) return '';
  return daysAgo(date, now) === 0 ? `Today, ${clock(date)}` : pastDay(date, now);
}

/** The day on which something happened, in a sentence: "today at 9:05 AM", "yesterday", "on Mar 2". */
export function onDay(time: MaybeTime, now: Date): string {
  const date = parse(time);
  if (!date) return '';
  if (daysAgo(date, now) === 0) return `today at ${clock(date)}`;
  const day = pastDay(date, now);
  return day === 'Yesterday' ? 'yesterday' : `on ${day}`;
}

/** A day with its time: "Today, 9:05 AM", "Yesterday, 9:40 PM", "Mar 4, 9:40 PM". */
export function formatMoment(time: MaybeTime, now: Date): string {
  const date = parse(time);
  return date ? `${daysAgo(date, now) === 0 ? 'Today' : pastDay(date, now)}, ${clock(date)}` : '';
}

export function formatEdited(time: MaybeTime, now: Date): string {
  const date = parse(time);
  return date ? `Edited ${shortDate(date, now)} at ${clock(date)}` : '';
}

/** "9:05 AM" */
export function clock(date: Date): string {
  const hours = date.getHours();
  return `${hours % 12 || 12}:${twoDigits(date.getMinutes())} ${hours < 12 ? 'AM' : 'PM'}`;
}

/** The heading of a day in a conversation: a weekday's name while that names only one day. */
export function dayLabel(time: MaybeTime, now: Date): string {
  const date = parse(time);
  if (!date) return '';
  const days = daysAgo(date, now);
  if (days === 0) return 'Today';
  if (days === 1) return 'Yesterday';
  if (now.getTime() - date.getTime() < 6 * DAY_MS) return WEEKDAYS[date.getDay()] ?? '';
  return shortDate(date, now);
}

export function formatLastSeen(time: MaybeTime, now: Date): string {
  const date = parse(time);
  if (!date) return 'never';
  const days = daysAgo(date, now);
  const day = days === 0 ? 'today' : days === 1 ? 'yesterday' : monthAndDay(date);
  return `${day} at ${clock(date)}`;
}

/** How long ago: "just now", "40 min", "2 h", "1 day". Each unit is rounded from the one before it. */
export function formatAge(time: MaybeTime, now: Date): string {
  const date = parse(time);
  if (!date) return '';
  const seconds = (now.getTime() - date.getTime()) / 1000;
  if (seconds < 60) return 'just now';
  const minutes = Math.round(seconds / 60);
  if (minutes < 60) return `${minutes} min`;
  const hours = Math.round(minutes / 60);
  if (hours < 24) return `${hours} h`;
  return plural(Math.round(hours / 24), 'day');
}

/** The same in a sentence: "just now", "40 min ago". */
export function formatAgo(time: MaybeTime, now: Date): string {
  const age = formatAge(time, now);
  return age === '' || age === 'just now' ? age : `${age} ago`;
}

/** "0:05", "1:02:05" */
export function formatDuration(seconds: number | null | undefined): string {
  if (seconds == null || !Number.isFinite(seconds)) return '—';
  const whole = Math.max(0, Math.round(seconds));
  const minutes = Math.floor((whole % HOUR) / MINUTE);
  const rest = twoDigits(whole % MINUTE);
  return whole < HOUR ? `${minutes}:${rest}` : `${Math.floor(whole / HOUR)}:${twoDigits(minutes)}:${rest}`;
}

export function formatClock(milliseconds: number): string {
  return formatDuration(milliseconds / 1000);
}

/** Without an end, the seconds up to now. */
export function secondsBetween(start: MaybeTime, end?: MaybeTime): number | null {
  const from = parse(start);
  if (!from) return null;
  return ((parse(end)?.getTime() ?? Date.now()) - from.getTime()) / 1000;
}

export function formatBytes(bytes: number): string {
  if (!Number.isFinite(bytes) || bytes < 0) return '';
  if (bytes < 1024) return `${bytes} B`;
  let value = bytes / 1024;
  let unit = 'KB';
  for (const larger of ['MB', 'GB']) {
    if (value < 1024) break;
    value /= 1024;
    unit = larger;
  }
  return `${value < 10 ? value.toFixed(1).replace('.0', '') : Math.round(value)} ${unit}`;
}

export function plural(count: number, word: string, words = `${word}s`): string {
  return `${count} ${count === 1 ? word : words}`;
}

/** At most `most` characters; a text that was cut ends in "…". */
export function shorten(text: string, most: number): string {
  if (text.length <= most) return text;
  return `${firstPart(text, most - 1).trimEnd()}…`;
}

/** The first characters, without half an emoji at their end. */
export function firstPart(text: string, length: number): string {
  return text.slice(0, length).replace(/[\uD800-\uDBFF]$/, '');
}

/** For a text that is a sentence of its own and now continues another. */
export function lowerFirst(text: string): string {
  return text.charAt(0).toLowerCase() + text.slice(1);
}

export function upperFirst(text: string): string {
  return text.charAt(0).toUpperCase() + text.slice(1);
}

/** "Ana, Bo and Cy" */
export function joinNames(names: string[]): string {
  return [names.slice(0, -1).join(', '), ...names.slice(-1)].filter(Boolean).join(' and ');
}

export function firstName(name: string | null | undefined): string {
  return name?.split(/\s/, 1)[0] || 'Someone';
}

/** The first letters of the first two words. */
export function initials(name: string): string {
  const letters = name.split(/\s+/).map(([first = '']) => first);
  return letters.filter(Boolean).slice(0, 2).join('').toUpperCase();
}

/** "Crème Brûlée!" becomes "creme-brulee". */
export function slug(text: string): string {
  return text
    .toLowerCase()
    .normalize('NFKD')
    .replace(/[\u0300-\u036f]/g, '')
    .split(/[^a-z0-9]+/)
    .filter(Boolean)
    .join('-');
}

/** A time that can't be read counts as none. */
function parse(time: MaybeTime): Date | null {
  if (time == null || time === '') return null;
  const date = new Date(time);
  return Number.isNaN(date.getTime()) ? null : date;
}

/** Now, for the name of a new file, in every time zone alike: "2026-03-05-14-07-09". */
export function timeStamp(): string {
  return new Date().toISOString().slice(0, 19).replace(/[T:]/g, '-');
}

/** Counted by the calendar, so that days of 23 and 25 hours count as one. Tomorrow is -1. */
export function daysAgo(date: Date, now: Date): number {
  return calendarDay(now) - calendarDay(date);
}

function calendarDay(date: Date): number {
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY_MS;
}

function pastDay(date: Date, now: Date): string {
  return daysAgo(date, now) === 1 ? 'Yesterday' : shortDate(date, now);
}

/** "Mar 2", and "Dec 30, 2024" for another year. */
export function shortDate(date: Date, now: Date): string {
  const year = date.getFullYear();
  return year === now.getFullYear() ? monthAndDay(date) : `${monthAndDay(date)}, ${year}`;
}

/** "Mar 2", whatever the year. */
export function monthAndDay(date: Date): string {
  return `${MONTHS[date.getMonth()]} ${date.getDate()}`;
}

function twoDigits(value: number): string {
  return String(value).padStart(2, '0');
}
