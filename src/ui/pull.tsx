import { type ReactElement, useState } from 'react';
import { Refresh } from '#/platform/refresh';
import type { RefreshProps } from '#/platform/types';

/** Long enough to be seen, however fast or slow the server is. */
const SHOWN_MS = 600;

/** Has everything loaded again when a page is pulled down. `reload` never fails. */
export function usePull(reload: () => Promise<unknown>): ReactElement<RefreshProps> {
  const [refreshing, setRefreshing] = useState(false);
  const refresh = async () => {
    setRefreshing(true);
    await reload();
    setRefreshing(false);
  };
  return <Refresh refreshing={refreshing} onRefresh={refresh} />;
}

/** The same for what other screens show too, where nobody tells when it is done. */
export function useShortPull(reload: () => void): ReactElement<RefreshProps> {
  return usePull(() => {
    reload();
    return new Promise<void>((resolve) => setTimeout(resolve, SHOWN_MS));
  });
}
