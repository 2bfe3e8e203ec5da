import { useEffect, useRef } from 'react';
import {
  fetchUpdate,
  reloadApp,
  updateAvailable,
  updatesEnabled,
  useUpdatePending,
} from '#/platform/updates';

/** Fetches a newer version over the air, and says once that it waits. `onReady` gets what starts it. */
export function useUpdateReady(onReady: (restart: () => void) => void): void {
  const pending = useUpdatePending();
  const told = useRef(false);

  useEffect(() => {
    if (!pending || told.current) return;
    told.current = true;
    onReady(() => {
      reloadApp().catch(() => {});
    });
  }, [pending, onReady]);

  useEffect(() => {
    if (!updatesEnabled()) return;
    let gone = false;
    updateAvailable()
      .then((available) => (available && !gone ? fetchUpdate() : undefined))
      .catch(() => {});
    return () => {
      gone = true;
    };
  }, []);
}
