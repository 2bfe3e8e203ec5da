import { useEffect } from 'react';
import { keepRegistered } from '#/core/push/device';
import { onAllowed } from '#/core/push/permission';
import type { Api } from '#/core/server/api';
import { onConnected } from '#/core/workspace/buses';
import { onForeground } from '#/platform/appState';
import { configureNotifications } from './notifications';

/**
 * Lets the workspace's server notify this phone as soon as it can: the person may allow it only later, here or in the
 * phone's settings, and may be without a connection when they do.
 */
export function useRegistration(api: Api): void {
  useEffect(() => {
    configureNotifications();
    const register = () => {
      keepRegistered(api);
    };
    register();
    const stops = [
      onAllowed(register),
      onConnected(register),
      onForeground((active) => active && register()),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [api]);
}
