import { createContext, type ReactNode, use, useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';

/** Which rows of one list can be seen. Until the list has reported, all of them count. */
export interface OnScreen {
  has(id: string): boolean;
  set(ids: readonly string[]): void;
  subscribe(listener: () => void): () => void;
}

export function createOnScreen(): OnScreen {
  let visible: Set<string> | undefined;
  const changes = createBus();
  return {
    has: (id) => !visible || visible.has(id),
    set(ids) {
      const next = new Set(ids);
      const before = visible;
      if (before && before.size === next.size && ids.every((id) => before.has(id))) return;
      visible = next;
      changes.emit();
    },
    subscribe: changes.subscribe,
  };
}

export const OnScreenContext = createContext<OnScreen | null>(null);
const RowContext = createContext<string | null>(null);

/** Tells everything in a row of a list which row it is in. */
export function OnScreenRow({ id, children }: { id: string; children: ReactNode }) {
  return <RowContext value={id}>{children}</RowContext>;
}

const ignore = () => {};
const subscribeToNothing = () => ignore;

/** Whether the row around the caller can be seen; outside a list everything counts. */
export function useRowOnScreen(): boolean {
  const onScreen = use(OnScreenContext);
  const row = use(RowContext);
  return useSyncExternalStore(
    onScreen?.subscribe ?? subscribeToNothing,
    () => !onScreen || row === null || onScreen.has(row),
  );
}
