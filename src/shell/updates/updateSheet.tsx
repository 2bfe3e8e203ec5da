/*
 * Shows the sheet for an update of the app's package, with text and buttons both chosen by the
 * phase of one update state. `UpdateSheet` reads that state from the store and passes it on once
 * it has a release; `Situation` says where things stand and `Steps` offers what can be done.
 * Nothing here holds the phase itself: a button calls the install or store functions, and the
 * sheet is drawn anew when the store's state changes.
 */
import { Text, View } from 'react-native';
import {
  cancelDownload,
  continueAfterPermission,
  openInstallSettings,
  startUpdate,
} from '#/core/updates/install';
import { formatMB, installedLabel, progressLabel, releaseLabel } from '#/core/updates/labels';
import type { ReleaseManifest } from '#/core/updates/release';
import {
  type ApkUpdateState,
  canInstallApk,
  closeUpdateSheet,
  dismissApk,
  installedVersionCode,
  useApkSheet,
  useApkUpdate,
} from '#/core/updates/store';
import { appVersion } from '#/platform/device';
import { tapFeedback } from '#/platform/haptics';
import { ScrollView } from '#/platform/scrollView';
import { Button } from '#/ui/controls/button';
import { Label } from '#/ui/controls/text';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { ProgressBar } from './progressBar';

/**
 * Keeps just the states whose release is a manifest, so that the parts below can read
 * `update.release` without a null check.
 */
type UpdateUnderWay = Extract<ApkUpdateState, { release: ReleaseManifest }>;

/** Takes the person through an update of the app's own package. */
export function UpdateSheet() {
  const open = useApkSheet();
  const state = useApkUpdate();
  // Being open isn't enough, as the state may have no release. The check also narrows `state` to
  // `UpdateUnderWay` for the two parts below.
  if (!open || !state.release) return null;
  const versionCode = installedVersionCode();
  const label = releaseLabel(state.release, { version: appVersion, versionCode });
  return (
    <Sheet
      title={`Wickloft ${label}`}
      sub={`You have ${installedLabel(appVersion, versionCode)}`}
      onClose={closeUpdateSheet}
      scroll={false}
      bodyStyle={{ minHeight: 196 }}
      foot={<Steps update={state} />}
    >
      <Situation update={state} label={label} />
    </Sheet>
  );
}

/** Where the update stands. */
function Situation({ update, label }: { update: UpdateUnderWay; label: string }) {
  const styles = useStyles();
  // A new phase in the store needs a case here and another in `Steps`, or the sheet would lack its
  // text or its buttons.
  switch (update.phase) {
    case 'available':
      return <Offer release={update.release} />;
    case 'permission':
      return (
        <>
          <Label style={styles.first}>One-time permission</Label>
          <Text style={styles.text}>
            Android asks you to allow Wickloft to install updates. Tap Open settings, switch on "Allow from
            this source", then come back.
          </Text>
        </>
      );
    // `ratio` may be null while the size is unknown, and `ProgressBar` then shows movement instead
    // of a share.
    case 'downloading':
      return (
        <View style={styles.download}>
          <Text style={styles.text}>Downloading Wickloft {label}…</Text>
          <ProgressBar ratio={update.ratio} />
          <Text style={styles.small}>{progressLabel(update.written, update.total)}</Text>
        </View>
      );
    case 'installing':
      return <Text style={styles.text}>Opening Android's installer…</Text>;
    case 'waiting':
      return (
        <>
          <Text style={styles.text}>Waiting for Android…</Text>
          <Text style={styles.small}>If the installer didn't appear, try again.</Text>
        </>
      );
    case 'notInstalled':
      return (
        <>
          <Text style={styles.strong}>Android didn't install Wickloft {label}.</Text>
          <Text style={styles.text}>
            Install permission may be off. Open settings, allow Wickloft to install apps, then try again. On a
            Samsung phone, Auto Blocker must be off too: Settings › Security and privacy. The download is
            kept, so it won't be fetched twice.
          </Text>
        </>
      );
    // The alert role and the assertive live region make a screen reader announce the failure at
    // once, since it can arrive without a press.
    case 'error':
      return (
        <View role="alert" aria-live="assertive">
          <Text style={styles.strong}>The update didn't go through.</Text>
          <Text style={styles.text}>{update.message}</Text>
        </View>
      );
  }
}

function Offer({ release }: { release: ReleaseManifest }) {
  const styles = useStyles();
  // Notes that are missing or only blanks end up falsy, which drops the heading together with the
  // list.
  const notes = release.notes?.trim();
  return (
    <>
      <Text style={styles.text}>It replaces this app and keeps you signed in.</Text>
      <Text style={styles.small}>
        {formatMB(release.size)}
        {canInstallApk() ? '' : ' · Opens your browser to download it'}
      </Text>
      {notes ? (
        <>
          <Label>What's new</Label>
          <ScrollView style={styles.notes}>
            <Text style={styles.text}>{notes}</Text>
          </ScrollView>
        </>
      ) : null}
    </>
  );
}

/** What the person can do now: the way on first. */
function Steps({ update }: { update: UpdateUnderWay }) {
  // Works because `Steps` is drawn as the sheet's `foot`, and so inside the `Sheet` that
  // `useSheet` refers to.
  const { close } = useSheet();
  const { phase, release } = update;
  // One start for the first try and for each repeat. It takes the release that the sheet shows, so
  // a retry concerns the same package.
  const start = withFeedback(() => startUpdate(release));
  const openSettings = withFeedback(openInstallSettings);
  // Dismissing is handed to `close` rather than called beside it, which leaves its timing to the
  // sheet.
  const later = () => close(() => dismissApk(release));

  switch (phase) {
    // Two ways on: the settings for someone who hasn't allowed installs yet, and a direct step for
    // someone who has.
    case 'permission':
      return (
        <>
          <Button full onPress={openSettings}>
            Open settings
          </Button>
          <Button full variant="secondary" onPress={() => continueAfterPermission(release)}>
            Skip, I've done this
          </Button>
        </>
      );
    // The first button can't be pressed and only shows that work is going on; cancelling is the
    // one action in this phase.
    case 'downloading':
      return (
        <>
          <Button full busy disabled>
            Downloading
          </Button>
          <Button full variant="secondary" onPress={cancelDownload}>
            Cancel
          </Button>
        </>
      );
    case 'installing':
      return (
        <>
          <Button full busy disabled>
            Opening installer
          </Button>
          <Button full variant="secondary" onPress={later}>
            Later
          </Button>
        </>
      );
    // Both phases follow a handover to Android's installer, where either another try or the
    // install permission may help, so they share their buttons.
    case 'waiting':
    case 'notInstalled':
      return (
        <>
          <Button full onPress={start}>
            Try again
          </Button>
          <Button full variant="secondary" onPress={openSettings}>
            Open settings
          </Button>
        </>
      );
    case 'error':
    case 'available':
      // The order of the label's tests matters: after an error it reads "Try again" even where the
      // package can't be installed from here. Otherwise it tells whether the press updates in the
      // app or opens a download.
      return (
        <>
          <Button full onPress={start}>
            {phase === 'error' ? 'Try again' : canInstallApk() ? 'Update' : 'Open download'}
          </Button>
          <Button full variant="secondary" onPress={later}>
            Later
          </Button>
        </>
      );
  }
}

/**
 * Wraps an action so that the haptic tap comes first and is felt even if the action then takes a
 * while or throws.
 */
function withFeedback(action: () => void): () => void {
  return () => {
    tapFeedback('selection');
    action();
  };
}

const useStyles = createStyles((c) => ({
  text: { ...type.bodyLg, color: c.textBody },
  strong: { ...type.bodyLg, marginBottom: 6, fontWeight: '600', color: c.textStrong },
  small: { ...type.small, marginTop: 6, color: c.textMuted },
  download: { gap: 10 },
  first: { marginTop: 0 },
  notes: { maxHeight: 120 },
}));
