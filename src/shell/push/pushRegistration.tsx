import { useEffect, useState } from 'react';
import { PROJECT_ID } from '#/core/build';
import { registerWith } from '#/core/push/device';
import {
  alreadyAsked,
  askPermission,
  deferAsking,
  onPushMoment,
  permissionState,
} from '#/core/push/permission';
import type { Api } from '#/core/server/api';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBadge } from './badge';
import { configureNotifications } from './notifications';
import { PrimingSheet } from './primingSheet';
import { useNotificationTaps } from './taps';

/** Everything that notifications need of the active workspace. Mounted anew for each. */
export function PushRegistration() {
  const api = useWorkspaceValue((workspace) => workspace.api);
  useRegistration(api);
  useBadge();
  useNotificationTaps();
  return <Priming api={api} />;
}

function useRegistration(api: Api): void {
  useEffect(() => {
    configureNotifications();
    registerWhereAllowed(api);
  }, [api]);
}

async function registerWhereAllowed(api: Api): Promise<void> {
  if ((await permissionState()) === 'granted') await registerWith(api).catch(() => {});
}

/** Asks for notifications at a moment when they make sense, until the person has decided. */
function Priming({ api }: { api: Api }) {
  const [open, setOpen] = useState(false);

  useEffect(() => {
    // The build has no push service: notifications could never come.
    if (!PROJECT_ID) return;
    return onPushMoment(async () => {
      if ((await permissionState()) === 'undetermined' && !alreadyAsked()) setOpen(true);
    });
  }, []);

  if (!open) return null;
  return (
    <PrimingSheet
      onClose={() => setOpen(false)}
      onNotNow={deferAsking}
      onTurnOn={async () => {
        if (await askPermission()) await registerWith(api).catch(() => {});
      }}
    />
  );
}
