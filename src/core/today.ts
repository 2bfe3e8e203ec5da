import { useSyncExternalStore } from 'react';
import { onForeground } from '#/platform/appState';

let today = new Date();
let midnight = nextMidnight(today);

/**
 * A moment of the current day, for words like "Yesterday". It is another one only when another day has begun:
 * whoever reads it is drawn again then, also when the app comes back after a night.
 */
export function useToday(): Date {
  return useSyncExternalStore(followDays, currentDay, currentDay);
}

/** The same moment, for what isn't drawn. */
export function currentDay(): Date {
  const now = Date.now();
  // Before it: the phone's clock was set back.
  if (now >= midnight || now < today.getTime()) {
    today = new Date(now);
    midnight = nextMidnight(today);
  }
  return today;
}

const readers = new Set<() => void>();
let stopFollowing = () => {};

/** Tells when another day has begun. Hundreds of rows read the day: one timer does for all of them. */
export function followDays(reader: () => void): () => void {
  if (readers.size === 0) stopFollowing = follow();
  readers.add(reader);
  return () => {
    readers.delete(reader);
    if (readers.size === 0) stopFollowing();
  };
}

function follow(): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const tell = () => {
    clearTimeout(timer);
    timer = setTimeout(tell, Math.max(0, nextMidnight(new Date()) - Date.now()));
    for (const reader of [...readers]) reader();
  };
  tell();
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
