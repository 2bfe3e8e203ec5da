import { createContext, type ReactNode, use, useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';

/** Which rows of one list can be seen while it rests. Until it has reported, all of them count. */
export interface RowsInSight {
  has(id: string): boolean;
  set(ids: readonly string[]): void;
  subscribe(listener: () => void): () => void;
}

/** How long a list has to rest before its rows begin to move: most of those that fly past never do. */
export const REST_MS = 150;

export function createRowsInSight(): RowsInSight {
  let visible: Set<string> | undefined;
  let reported: readonly string[] = [];
  let resting: ReturnType<typeof setTimeout> | undefined;
  const changes = createBus();
  const show = () => {
    const before = visible;
    visible = new Set(reported);
    if (before && before.size === visible.size && reported.every((id) => before.has(id))) return;
    changes.emit();
  };
  return {
    has: (id) => !visible || visible.has(id),
    set(ids) {
      reported = ids;
      clearTimeout(resting);
      if (visible) resting = setTimeout(show, REST_MS);
      else show();
    },
    subscribe: changes.subscribe,
  };
}

export const RowsInSightContext = createContext<RowsInSight | null>(null);
const RowContext = createContext<string | null>(null);

/** Tells everything in a row of a list which row it is in. */
export function InRow({ id, children }: { id: string; children: ReactNode }) {
  return <RowContext value={id}>{children}</RowContext>;
}

const ignore = () => {};
const subscribeToNothing = () => ignore;

/** Whether the row around the caller can be seen; outside a list everything counts. */
export function useRowInSight(): boolean {
  const rows = use(RowsInSightContext);
  const row = use(RowContext);
  return useSyncExternalStore(
    rows?.subscribe ?? subscribeToNothing,
    () => !rows || row === null || rows.has(row),
  );
}
