import { useEffect } from 'react';
import { isUnfinished } from '#/platform/unfinished';
import {
  fetchUpdate,
  reloadApp,
  updateAvailable,
  updatesEnabled,
  useUpdatePending,
} from '#/platform/updates';
import { useToast } from '#/ui/toast';
import { leaveUnsent } from '../leaving';

let offered = false;

/** Says that newer scripts are here. When they start is left to the person, who may be in the midst of things. */
export function offerRestart(toast: ReturnType<typeof useToast>): void {
  offered = true;
  const restart = () => leaveUnsent(isUnfinished(), () => reloadApp().catch(() => {}));
  toast.show('A new version of Wickloft is ready.', {
    action: { label: 'Restart', onPress: restart },
    duration: 12_000,
  });
}

/** Fetches newer scripts over the air. Answers false when there are none. */
export async function fetchScripts(): Promise<boolean> {
  if (!updatesEnabled() || !(await updateAvailable())) return false;
  await fetchUpdate();
  return true;
}

/** Looks for newer scripts at the start, and says once that they are here. */
export function useUpdateReady(): void {
  const toast = useToast();
  const pending = useUpdatePending();

  useEffect(() => {
    if (pending && !offered) offerRestart(toast);
  }, [pending, toast]);

  useEffect(() => {
    fetchScripts().catch(() => {});
  }, []);
}
