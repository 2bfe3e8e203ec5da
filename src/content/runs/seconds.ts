import { useSyncExternalStore } from 'react';
import { plural } from '#/core/text/format';
import { useRowInSight } from '#/ui/rowsInSight';

/** The present time, renewed every second while the caller's row is on screen. */
export function useSeconds(): number {
  const seen = useRowInSight();
  return useSyncExternalStore(seen ? eachSecond : never, wholeSecond, wholeSecond);
}

function eachSecond(listener: () => void): () => void {
  const timer = setInterval(listener, 1000);
  return () => clearInterval(timer);
}

const ignore = () => {};
const never = () => ignore;

const wholeSecond = () => Math.floor(Date.now() / 1000) * 1000;

/** A waiting time by its largest unit: "59s", "59 min", "47 h", "2 days". */
export function waitedFor(seconds: number): string {
  if (seconds < 60) return `${Math.max(0, Math.round(seconds))}s`;
  if (seconds < 3600) return `${Math.floor(seconds / 60)} min`;
  const hours = Math.floor(seconds / 3600);
  return hours < 48 ? `${hours} h` : plural(Math.floor(hours / 24), 'day');
}
