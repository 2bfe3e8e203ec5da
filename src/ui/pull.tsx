import { type ReactElement, useState } from 'react';
import { Refresh } from '#/platform/refresh';
import type { RefreshProps } from '#/platform/types';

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
