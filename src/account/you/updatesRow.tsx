/*
 * Shows how the app's own update stands as a single row, drawn from the state that useApkUpdate
 * returns. The phase picks the sentence and the words on the button, while the presence of a
 * release decides what a tap does. With a release, the row and its button both open the update
 * sheet; without one, a tap starts a check.
 */
import { checkForApk } from '#/core/updates/checks';
import { releaseLabel } from '#/core/updates/labels';
import {
  type ApkUpdateState,
  canInstallApk,
  installedVersionCode,
  openUpdateSheet,
  useApkUpdate,
} from '#/core/updates/store';
import { appVersion } from '#/platform/device';
import { Button } from '#/ui/controls/button';
import { Row } from '#/ui/controls/lists';
import { Icon } from '#/ui/icon';
import { useTheme } from '#/ui/theme';
import { Detail } from './section';

/** How the app's own update stands, and the next step of it. */
export function UpdatesRow() {
  const { c } = useTheme();
  const state = useApkUpdate();
  const { phase, release } = state;
  // This return has to stay below the hooks, so that they run in the same order whatever the phase
  // is.
  if (phase === 'off') return null;

  // Undefined while a check runs, so a tap on the row can't start a second one.
  const check = phase === 'checking' ? undefined : () => checkForApk();
  return (
    <Row
      compact
      divider
      lead={<Icon name="download" size={20} color={release ? c.warningText : c.textMuted} />}
      name="Updates"
      sub={<Detail>{sentence(state)}</Detail>}
      trail={
        release && (
          <Button variant="secondary" size="sm" onPress={openUpdateSheet}>
            {nextStep(phase)}
          </Button>
        )
      }
      onPress={release ? openUpdateSheet : check}
    />
  );
}

function sentence(state: ApkUpdateState): string {
  switch (state.phase) {
    case 'off':
    case 'idle':
      return 'Tap to check for a newer version.';
    case 'checking':
      return 'Checking…';
    case 'latest':
      return 'You have the latest version.';
    case 'available':
      return `Wickloft ${labelOf(state.release)} is out.${canInstallApk() ? '' : ' It opens in your browser to install.'}`;
    case 'downloading': {
      // A null ratio shows no figure at all, while 0 shows 0% and 0.426 shows 43%.
      const done = state.ratio === null ? '' : ` ${Math.round(state.ratio * 100)}%`;
      return `Downloading ${labelOf(state.release)}…${done}`;
    }
    case 'permission':
      return 'Needs a one-time permission. Tap to continue.';
    case 'installing':
      return "Opening Android's installer…";
    case 'waiting':
      return 'Waiting for Android… tap to try again';
    case 'notInstalled':
      return "Android didn't install it. Tap to try again.";
    case 'error':
      return state.message;
  }
}

function nextStep(phase: ApkUpdateState['phase']): string {
  if (phase === 'available') return 'Update';
  // The phases left for "Open" are those with nothing to retry, such as downloading or permission.
  return phase === 'waiting' || phase === 'notInstalled' || phase === 'error' ? 'Try again' : 'Open';
}

const labelOf = (release: NonNullable<ApkUpdateState['release']>) =>
  releaseLabel(release, { version: appVersion, versionCode: installedVersionCode() });
