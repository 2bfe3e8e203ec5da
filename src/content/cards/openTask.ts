import { router } from 'expo-router';
import { safeEncodedId } from '#/core/server/ids';

/** Goes to a task that a message names. */
export function openTask(id: unknown): void {
  const known = safeEncodedId(id);
  if (known) router.push(`/todos/${encodeURIComponent(known)}`);
}
