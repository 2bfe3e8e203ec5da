import { useEffect, useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';
import type { MessageRecord } from '#/core/records/messages';

/**
 * What only this phone knows of a message: what the person typed and picked, and answers for their eyes only.
 * It outlives the message's row, which lists take away when it leaves the screen.
 */
export type Held = ReturnType<typeof createHeld>;

export function createHeld() {
  const changes = createBus();
  const values = new Map<string, unknown>();
  return {
    subscribe: changes.subscribe,
    read: <T>(name: string) => values.get(name) as T | undefined,
    write(name: string, value: unknown): void {
      values.set(name, value);
      changes.emit();
    },
  };
}

/**
 * Like `useState`, but what it holds stays when the row goes:
 *
 *     const [picks, setPicks] = useHeld(ctx.held, `picks ${blockId}`, NONE);
 *     setPicks((before) => [...before, option]);
 */
export function useHeld<T>(held: Held, name: string, initial: T) {
  const read = () => held.read<T>(name);
  const value = useSyncExternalStore(held.subscribe, read, read) ?? initial;
  const change = (edit: (value: T) => T) => held.write(name, edit(held.read<T>(name) ?? initial));
  return [value, change] as const;
}

/**
 * One press at a time in a message. `busy` tells which one is on its way, also to a row that went and came back. A press
 * meanwhile does nothing, and answers undefined.
 */
export function useOnePress<Press>(held: Held, name: string) {
  const [busy, setBusy] = useHeld<Press | null>(held, name, null);

  async function run<Answer>(press: Press, work: () => Promise<Answer>): Promise<Answer | undefined> {
    // A second press may come before `busy` is drawn.
    if (held.read(name)) return undefined;
    setBusy(() => press);
    return work().finally(() => setBusy(() => null));
  }

  return { busy, run };
}

interface Place {
  screens: number;
  messages: Map<string, Held>;
}

const places = new Map<string, Place>();

function placeOf(conversationId: string): Place {
  const place = places.get(conversationId) ?? { screens: 0, messages: new Map() };
  places.set(conversationId, place);
  return place;
}

/** What is held of a message: the same in its conversation and in its thread. */
export function heldOf({ id, roomId }: Pick<MessageRecord, 'id' | 'roomId'>): Held {
  const { messages } = placeOf(roomId);
  const held = messages.get(id) ?? createHeld();
  messages.set(id, held);
  return held;
}

/** What is held of a message, for answers that come late: undefined once the conversation has been left. */
export function heldStill(messageId: string): Held | undefined {
  for (const { messages } of places.values()) {
    const held = messages.get(messageId);
    if (held) return held;
  }
  return undefined;
}

const left = createBus<string>();

/** Tells of each conversation that the person has left. */
export const onPlaceLeft = left.subscribe;

/** Keeps what is held in a conversation until the last screen that shows it has gone. */
export function useHoldingPlace(conversationId: string): void {
  useEffect(() => {
    const place = placeOf(conversationId);
    place.screens += 1;
    return () => {
      place.screens -= 1;
      if (place.screens > 0) return;
      places.delete(conversationId);
      left.emit(conversationId);
    };
  }, [conversationId]);
}
