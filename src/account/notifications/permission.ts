import { useEffect, useState } from 'react';
import { permissionState } from '#/core/push/permission';
import { onForeground } from '#/platform/appState';
import type { Permission } from '#/platform/types';

/**
 * Whether the phone lets the app notify; absent until it has told. It is asked again when the person comes back, who
 * may have been in the phone's settings.
 */
export function useNotificationPermission(): [Permission | undefined, (permission: Permission) => void] {
  const [permission, setPermission] = useState<Permission>();
  useEffect(() => {
    const read = () => permissionState().then(setPermission);
    read();
    return onForeground((active) => {
      if (active) read();
    });
  }, []);
  return [permission, setPermission];
}
