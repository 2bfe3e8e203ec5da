import { useEffect, useEffectEvent } from 'react';
import { unregisterFrom } from '#/core/push/device';
import { accounts, samePerson } from '#/core/session/accounts';
import { useSession } from '#/core/session/context';
import { clearNotifications } from './notifications';

/**
 * Whoever has signed out is told of nothing more, from whichever screen they left: one may sign out before any workspace
 * is there, or without one. A mere switch to another workspace leaves all as it is.
 */
export function usePushFarewell(): void {
  const { account, setBeforeSignOut } = useSession();
  const beforeSignOut = useEffectEvent(setBeforeSignOut);

  useEffect(() => {
    beforeSignOut(unregisterFrom);
    return () => beforeSignOut(null);
  }, []);
  useEffect(
    () => () => {
      if (!account) return;
      if (!accounts.snapshot.accounts.some((other) => samePerson(other, account))) clearNotifications();
    },
    [account],
  );
}
