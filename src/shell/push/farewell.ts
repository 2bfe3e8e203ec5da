import { useEffect, useEffectEvent } from 'react';
import { unregisterFrom } from '#/core/push/device';
import { accounts, samePerson } from '#/core/session/accounts';
import { useSession } from '#/core/session/context';
import { clearNotifications } from './notifications';

/**
 * After signing out, a person gets no more notifications. This runs above all screens, since people may sign
 * out before a workspace has opened, or without one. Switching workspaces changes nothing.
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
