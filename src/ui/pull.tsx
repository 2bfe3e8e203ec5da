import { type ReactElement, useState } from 'react';
import { useOnChange } from '#/core/onChange';
import { Refresh } from '#/platform/refresh';
import type { RefreshProps } from '#/platform/types';
import { useToast } from './toast';

/** Long enough to be seen, however fast or slow the server is. */
const SHOWN_MS = 600;

/**
 * Has everything loaded again when a page is pulled down. `reload` never fails: if there is a `problem` after
 * it, a toast says so, after each pull.
 */
export function usePull(reload: () => Promise<unknown>, problem?: string): ReactElement<RefreshProps> {
  const toast = useToast();
  const [refreshing, setRefreshing] = useState(false);
  const [pulls, setPulls] = useState(0);
  useOnChange(pulls, () => problem && toast.fail(problem));
  const refresh = async () => {
    setRefreshing(true);
    await reload();
    setRefreshing(false);
    setPulls((count) => count + 1);
  };
  return <Refresh refreshing={refreshing} onRefresh={refresh} />;
}

/** `usePull` for a `reload` that doesn't tell when it is done. */
export function useShortPull(reload: () => void): ReactElement<RefreshProps> {
  return usePull(() => {
    reload();
    return new Promise<void>((resolve) => setTimeout(resolve, SHOWN_MS));
  });
}
