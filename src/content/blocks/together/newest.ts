import { type Held, useHeld } from '../held';

/**
 * Sends what a person has chosen, one choice at a time and the newest last: if an earlier one arrived last,
 * the server would keep that one. `sending` is the newest choice until the server has answered.
 */
export function useNewest<T>(held: Held, name: string, send: (choice: T) => Promise<unknown>) {
  const [sending] = useHeld<{ choice: T } | null>(held, name, null);

  async function choose(choice: T) {
    const isSending = Boolean(held.read(name));
    held.write(name, { choice });
    if (isSending) return;
    let current: { choice: T } | undefined;
    while (current !== held.read(name)) {
      current = held.read<{ choice: T }>(name);
      if (current) await send(current.choice);
    }
    held.write(name, null);
  }

  return { sending, choose };
}
