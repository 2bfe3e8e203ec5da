import { safeEncodedId } from '#/core/server/ids';
import { openScreen } from '#/ui/navigation';

/** Goes to a task that a message names. */
export function openTask(id: unknown): void {
  const known = safeEncodedId(id);
  if (known) openScreen(`/todos/${encodeURIComponent(known)}`);
}
