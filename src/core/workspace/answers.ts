import { isSame } from './reuse';

/*
 * An answer shows the records as they were when the server read them. Whatever has changed here since it was
 * asked for is newer, and stays.
 */

/** One record of an answer, with what has changed in it here since; undefined when it went meanwhile. */
export function underChanges<V extends object>(
  answer: V,
  before: V | undefined,
  now: V | undefined,
): V | undefined {
  if (now === before) return answer;
  if (!now || !before) return now;
  const merged = { ...answer };
  for (const field of new Set([...Object.keys(before), ...Object.keys(now)]) as Set<keyof V>) {
    if (!isSame(now[field], before[field])) merged[field] = now[field];
  }
  return merged;
}

/** The same for a whole list. `before` are the records that the phone held when it asked. */
export function listUnderChanges<V extends { id: string }>(
  answer: V[],
  before: ReadonlyMap<string, V>,
  now: ReadonlyMap<string, V>,
): V[] {
  if (before === now) return answer;
  const answered = new Set(answer.map(({ id }) => id));
  const merged = answer.flatMap((record) => {
    return underChanges(record, before.get(record.id), now.get(record.id)) ?? [];
  });
  for (const [id, record] of now) if (!answered.has(id) && record !== before.get(id)) merged.push(record);
  return merged;
}
