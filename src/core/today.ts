import { useSyncExternalStore } from 'react';
import { onForeground } from '#/platform/appState';

const MINUTE = 60_000;

let minute = new Date();
let today = minute;
let midnight = nextMidnight(today);

/**
 * The present time, to the minute: whoever reads it is drawn again with the next one, also when the app comes back
 * after a rest.
 */
export function useNow(): Date {
  return useSyncExternalStore(followMinutes, currentMinute, currentMinute);
}

/**
 * A moment of the current day, for words like "Yesterday". It is another one only when another day has begun:
 * whoever reads it is drawn again then, also when the app comes back after a night.
 */
export function useToday(): Date {
  return useSyncExternalStore(followDays, currentDay, currentDay);
}

/** Whether a moment has come. Only then is whoever reads it drawn again. */
export function useHasCome(time: string | null | undefined): boolean {
  const moment = time ? Date.parse(time) : Number.POSITIVE_INFINITY;
  const hasCome = () => moment <= Date.now();
  const follow = (reader: () => void) => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const look = () => {
      clearTimeout(timer);
      const left = moment - Date.now();
      // Phones keep no timer for weeks: it is set in the last minute.
      if (left > 0 && left <= MINUTE) timer = setTimeout(reader, left + 1);
      reader();
    };
    look();
    const stop = followMinutes(look);
    return () => {
      clearTimeout(timer);
      stop();
    };
  };
  return useSyncExternalStore(follow, hasCome, hasCome);
}

function currentMinute(): Date {
  const now = Date.now();
  if (Math.floor(now / MINUTE) !== Math.floor(minute.getTime() / MINUTE)) minute = new Date(now);
  return minute;
}

/** The same moment as `useToday` reads, for what isn't drawn. */
export function currentDay(): Date {
  const now = Date.now();
  // A time before `today` means that the phone's clock was set back.
  if (now >= midnight || now < today.getTime()) {
    today = new Date(now);
    midnight = nextMidnight(today);
  }
  return today;
}

const minuteReaders = new Set<() => void>();
const dayReaders = new Set<() => void>();
let stopClock: (() => void) | undefined;

const followMinutes = (reader: () => void) => follow(minuteReaders, reader);

/** Tells when another day has begun. */
export const followDays = (reader: () => void) => follow(dayReaders, reader);

function follow(readers: Set<() => void>, reader: () => void): () => void {
  readers.add(reader);
  stopClock ??= startClock();
  return () => {
    readers.delete(reader);
    if (minuteReaders.size + dayReaders.size > 0) return;
    stopClock?.();
    stopClock = undefined;
  };
}

/** One timer for all readers: hundreds of rows read the day. */
function startClock(): () => void {
  let timer: ReturnType<typeof setTimeout>;
  let day = currentDay();
  const wait = () => {
    clearTimeout(timer);
    timer = setTimeout(tell, MINUTE - (Date.now() % MINUTE));
  };
  const tell = () => {
    wait();
    for (const reader of [...minuteReaders]) reader();
    if (day === currentDay()) return;
    day = currentDay();
    for (const reader of [...dayReaders]) reader();
  };
  wait();
  // A phone at rest may hold timers back.
  const stopListening = onForeground((active) => active && tell());
  return () => {
    clearTimeout(timer);
    stopListening();
  };
}

function nextMidnight(date: Date): number {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1).getTime();
}
