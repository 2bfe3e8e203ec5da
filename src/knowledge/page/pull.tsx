import { useState } from 'react';
import { Refresh } from '#/platform/refresh';

/** Long enough to be seen, however fast or slow the server is. */
const SHOWN_MS = 600;

/** Has a screen loaded again when it is pulled down. */
export function usePull(reload: () => unknown) {
  const [refreshing, setRefreshing] = useState(false);
  const refresh = () => {
    setRefreshing(true);
    setTimeout(() => setRefreshing(false), SHOWN_MS);
    reload();
  };
  return <Refresh refreshing={refreshing} onRefresh={refresh} />;
}
