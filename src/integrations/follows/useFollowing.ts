import { useState } from 'react';
import { useBusy } from '#/ui/busy';

export type Following = ReturnType<typeof useFollowing>;

/** Where a room's members type what it should follow, and what they do with its follows: one thing at a time. */
export function useFollowing(follow: (what: string) => Promise<unknown>) {
  const [typed, type] = useState('');
  const { busy, run } = useBusy();
  const start = (what: string) =>
    run(async () => {
      await follow(what.trim());
      // What was typed meanwhile stays.
      type((now) => (now === typed ? '' : now));
    }, "Couldn't follow it.");
  return { typed, type, busy, run, start };
}
