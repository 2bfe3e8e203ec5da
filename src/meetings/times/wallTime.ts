import { inKnownZone } from '#/core/text/zones';
import { timeZone } from '#/platform/locale';

/**
 * What the calendar and the clock of some zone show. Plain numbers: a date object has the phone's zone, and so
 * lacks the hour that the phone's clock skips each spring.
 */
export interface WallTime {
  year: number;
  /** 1 to 12. */
  month: number;
  day: number;
  hour: number;
  minute: number;
}

export type Instant = Date | string | number;

const MINUTE_MS = 60_000;
const DAY_MS = 86_400_000;

/** What the zone shows at that instant. */
export function asLocal(instant: Instant, zone: string): WallTime {
  const read = { year: 0, month: 0, day: 0, hour: 0, minute: 0 };
  for (const { type, value } of readerOf(zone).formatToParts(new Date(instant))) {
    if (type in read) read[type as keyof WallTime] = Number(value);
  }
  // Some engines call midnight 24.
  return { ...read, hour: read.hour % 24 };
}

/**
 * The instant at which the zone's clocks show this time. When they go back and show it twice, the first one
 * counts; a time that they skip moves on by as much as they do.
 */
export function inZone(wall: WallTime, zone: string): Date {
  const reading = asUtc(wall);
  const shows = (instant: number) => asUtc(asLocal(instant, zone)) === reading;
  // By the zone's distance from UTC a day before and a day after: they differ only around a change of clocks.
  const first = reading - offsetAt(reading - DAY_MS, zone);
  const second = reading - offsetAt(reading + DAY_MS, zone);
  return new Date(!shows(first) && shows(second) ? second : first);
}

function offsetAt(instant: number, zone: string): number {
  return asUtc(asLocal(instant, zone)) - instant;
}

/** For counting with readings, and for formatting them in UTC, which skips no hour. */
export function asUtc({ year, month, day, hour, minute }: WallTime): number {
  return Date.UTC(year, month - 1, day, hour, minute);
}

/** The same reading some minutes on, as if no clock were ever changed. */
export function later(wall: WallTime, minutes: number): WallTime {
  return fromUtc(asUtc(wall) + minutes * MINUTE_MS);
}

function fromUtc(time: number): WallTime {
  const date = new Date(time);
  return {
    year: date.getUTCFullYear(),
    month: date.getUTCMonth() + 1,
    day: date.getUTCDate(),
    hour: date.getUTCHours(),
    minute: date.getUTCMinutes(),
  };
}

/** The first quarter of an hour that is at least `lead` minutes away. */
export function nextSlot(from: WallTime, lead = 15): WallTime {
  const earliest = later(from, lead);
  return later(earliest, (15 - (earliest.minute % 15)) % 15);
}

/** 0 is Sunday. */
export function weekdayIn(instant: Instant, zone: string): number {
  return new Date(asUtc(asLocal(instant, zone))).getUTCDay();
}

/** "2026-12-17": the zone's calendar day so many weeks on. */
export function dayAfterWeeks(instant: Instant, weeks: number, zone: string): string {
  const wall = asLocal(instant, zone);
  return new Date(asUtc({ ...wall, day: wall.day + weeks * 7 })).toISOString().slice(0, 10);
}

/** How many calendar days `instant` is ahead of `now` in the zone: 1 is tomorrow. */
export function daysAhead(instant: Instant, now: Instant, zone: string): number {
  const [day, today] = [instant, now].map((time) => Math.floor(asUtc(asLocal(time, zone)) / DAY_MS));
  return (day ?? 0) - (today ?? 0);
}

const readers = new Map<string, Intl.DateTimeFormat>();

/** Kept for each zone: making one takes a phone long. The phone's own zone stands in for one that it doesn't know. */
function readerOf(zone: string): Intl.DateTimeFormat {
  let reader = readers.get(zone);
  if (!reader) {
    reader = inKnownZone(zone, makeReader) ?? inKnownZone(timeZone(), makeReader) ?? makeReader();
    readers.set(zone, reader);
  }
  return reader;
}

function makeReader(zone?: string): Intl.DateTimeFormat {
  return new Intl.DateTimeFormat('en-US', { ...PARTS, timeZone: zone });
}

const PARTS = {
  hourCycle: 'h23',
  year: 'numeric',
  month: 'numeric',
  day: 'numeric',
  hour: 'numeric',
  minute: 'numeric',
} as const satisfies Intl.DateTimeFormatOptions;
