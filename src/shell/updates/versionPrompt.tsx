import { useEffect, useRef } from 'react';
import { UPDATE_COMMAND } from '#/core/server/features';
import { readPref, writePref } from '#/core/session/preferences';
import { useWorkspaceValue } from '#/core/workspace/context';
import { copyText } from '#/platform/clipboard';
import { appVersion } from '#/platform/device';
import { fetchUpdate, reloadApp, updateAvailable, updatesEnabled } from '#/platform/updates';
import { useToast } from '#/ui/toast';
import { checkForApk } from './package/checks';
import { apkUpdate, openUpdateSheet } from './package/store';
import { isGentle, versionGap } from './versions';

const SHOWN = 'versionPrompt.shown';
const STAYS_MS = 15_000;

/** Says what to update when the app and the workspace's server are out of step. Draws nothing itself. */
export function VersionPrompt() {
  const toast = useToast();
  const name = useWorkspaceValue(({ state }) => state.workspace.name);
  const serverVersion = useWorkspaceValue(({ state }) => state.workspace.serverVersion);
  const isOwner = useWorkspaceValue(({ me }) => me.role === 'owner');
  const lastShown = useRef<string>(null);

  useEffect(() => {
    const gap = versionGap(appVersion, serverVersion);
    if (gap.relation !== 'app-older' && gap.relation !== 'app-newer') return;
    const { relation, app, server } = gap;
    const key = `${relation}:${app}:${server}`;
    if (lastShown.current === key || (isGentle(gap) && readPref(SHOWN) === key)) return;
    lastShown.current = key;
    if (isGentle(gap)) writePref(SHOWN, key);

    if (relation === 'app-older') {
      const updateOrExplain = async () => {
        if (await updateApp()) return;
        toast.fail(`No new Android build is out yet. Ask whoever runs ${name}'s server.`);
      };
      toast.show(`Wickloft ${server} is available. This app is ${app}.`, {
        title: 'A new version',
        duration: STAYS_MS,
        action: { label: 'Update', onPress: updateOrExplain },
      });
      return;
    }

    const copyCommand = () =>
      copyText(UPDATE_COMMAND).then(
        () => toast.show('Copied'),
        () => {},
      );
    const advice = isOwner
      ? `Update the server in its folder with: ${UPDATE_COMMAND}`
      : 'Ask a workspace owner to update the server.';
    toast.show(`${name}'s server runs ${server}, this app is ${app}. ${advice}`, {
      title: 'The server needs an update',
      duration: STAYS_MS,
      action: isOwner ? { label: 'Copy', onPress: copyCommand } : undefined,
    });
  }, [toast, name, serverVersion, isOwner]);

  return null;
}

/** Starts a newer app, over the air or else as a package. Answers false when there is none. */
async function updateApp(): Promise<boolean> {
  if (await updateOverTheAir()) return true;
  await checkForApk();
  if (!apkUpdate().release) return false;
  openUpdateSheet();
  return true;
}

async function updateOverTheAir(): Promise<boolean> {
  try {
    if (!updatesEnabled() || !(await updateAvailable())) return false;
    await fetchUpdate();
    await reloadApp();
    return true;
  } catch {
    return false;
  }
}
