/*
 * Compares the app's version with the server's and shows a toast when they differ. An older app is
 * offered a check that tries scripts over the air first and the Android package second; a newer
 * app leads to advice about the server, with the command for an owner. What was already said is
 * remembered in a ref and, for small gaps, in a stored preference.
 */
import { useEffect, useRef } from 'react';
import { UPDATE_COMMAND } from '#/core/server/features';
import { readPref, writePref } from '#/core/session/preferences';
import { checkForApk, UNCHECKED } from '#/core/updates/checks';
import { apkUpdate, openUpdateSheet } from '#/core/updates/store';
import { useWorkspaceValue } from '#/core/workspace/context';
import { copyText } from '#/platform/clipboard';
import { appVersion } from '#/platform/device';
import { useToast } from '#/ui/toast';
import { fetchScripts, offerRestart } from './updateReady';
import { isGentle, versionGap } from './versions';

const SHOWN = 'versionPrompt.shown';
const STAYS_MS = 15_000;
/** How long "Checking for updates…" stays at most. The result replaces it, but the check may never end. */
const LONGEST_LOOK_MS = 60_000;

/** Says what to update when the app and the workspace's server are out of step. Draws nothing itself. */
export function VersionPrompt() {
  const toast = useToast();
  const name = useWorkspaceValue(({ state }) => state.workspace.name);
  const serverVersion = useWorkspaceValue(({ state }) => state.workspace.serverVersion);
  const isOwner = useWorkspaceValue(({ me }) => me.role === 'owner');
  // Holds for as long as this component is mounted; the preference outlasts it.
  const lastShown = useRef<string>(null);

  useEffect(() => {
    const gap = versionGap(appVersion, serverVersion);
    if (gap.relation !== 'app-older' && gap.relation !== 'app-newer') return;
    const { relation, app, server } = gap;
    const key = `${relation}:${app}:${server}`;
    // The effect runs again when the name or role changes, and the ref stops a repeat. App 1.4.0
    // against server 1.4.1 gives "app-older:1.4.0:1.4.1", which is also stored and so isn't shown
    // at the next start. Against 1.5.0 it would be.
    if (lastShown.current === key || (isGentle(gap) && readPref(SHOWN) === key)) return;
    lastShown.current = key;
    if (isGentle(gap)) writePref(SHOWN, key);

    if (relation === 'app-older') {
      const update = async () => {
        const looked = toast.show('Checking for updates…', { duration: LONGEST_LOOK_MS });
        // Three outcomes: true for fetched scripts, false for none, 'unknown' when the look
        // failed. The last decides the message further down.
        const scripts = await fetchScripts().catch(() => 'unknown');
        if (scripts === true) return offerRestart(toast);
        await checkForApk();
        looked();
        // Read only after the check has ended, so that it reflects what the check found.
        const found = apkUpdate();
        if (found.release) openUpdateSheet();
        else if (found.phase === 'error') toast.fail(found.message);
        else if (found.phase === 'off' && scripts === 'unknown') toast.fail(UNCHECKED);
        else toast.fail(`No new Android build is out yet. Ask whoever runs ${name}'s server.`);
      };
      toast.show(`Wickloft ${server} is available. This app is ${app}.`, {
        title: 'A new version',
        duration: STAYS_MS,
        action: { label: 'Update', onPress: update },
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
