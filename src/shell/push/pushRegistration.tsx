import { useEffect, useState } from 'react';
import { PROJECT_ID } from '#/core/build';
import {
  alreadyAsked,
  askPermission,
  deferAsking,
  onPushMoment,
  permissionState,
} from '#/core/push/permission';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBadge } from './badge';
import { PrimingSheet } from './primingSheet';
import { useRegistration } from './registration';
import { useNotificationTaps } from './taps';

/** Everything that notifications need of the active workspace. Mounted anew for each. */
export function PushRegistration() {
  const api = useWorkspaceValue((workspace) => workspace.api);
  useRegistration(api);
  useBadge();
  useNotificationTaps();
  return <Priming />;
}

/** Asks for notifications at a moment when they make sense, until the person has decided. */
function Priming() {
  const [open, setOpen] = useState(false);

  useEffect(() => {
    // The build has no push service: notifications could never come.
    if (!PROJECT_ID) return;
    return onPushMoment(async () => {
      if ((await permissionState()) === 'undetermined' && !alreadyAsked()) setOpen(true);
    });
  }, []);

  if (!open) return null;
  return <PrimingSheet onClose={() => setOpen(false)} onNotNow={deferAsking} onTurnOn={askPermission} />;
}
