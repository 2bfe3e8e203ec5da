/*
 * Draws one version of a file with its origin, note and removal, and offers what may be done with
 * it. The state worked out from the version's marks sets the suffix and the look, whereas the
 * buttons follow the permissions that come with the version. The card changes nothing itself:
 * restoring, hiding and bringing back go to the caller, and only opening is handled here.
 */
import { Text, View } from 'react-native';
import type { FileVersion } from '#/core/records/files';
import { formatBytes, formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openInApp } from '#/platform/browser';
import { Button } from '#/ui/controls/button';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { makerName } from '../names';
import { sourceLine, type VersionState, versionState } from '../versionWords';

/**
 * The record must name every state, so a new one can't be left without a suffix. The leading
 * spaces set it off from the number, as both stand in one line of text.
 */
const SUFFIXES: Record<VersionState, string> = {
  current: '  · now',
  kept: '',
  deleted: '  · hidden',
  purged: '  · removed for good',
};

interface VersionCardProps {
  version: FileVersion;
  /** A change of the file is under way. */
  busy: boolean;
  onRestore: () => void;
  onHide: () => void;
  onBringBack: () => void;
}

export function VersionCard(props: VersionCardProps) {
  const { version } = props;
  const styles = useStyles();
  const today = useToday();
  const { number, createdBy, createdAt, size, note, purged } = version;
  const state = versionState(version);
  // For a version that wasn't purged the remover is looked up with undefined; that name is used
  // only in the block for purged versions.
  const { maker, remover } = useWorkspaceValue((workspace) => ({
    maker: makerName(workspace, createdBy),
    remover: makerName(workspace, purged?.by),
  }));
  // An unknown source gives an empty text, so the line would begin with a space: " by Ana" is
  // trimmed to "by Ana".
  return (
    <View
      style={[
        styles.card,
        state === 'current' && styles.current,
        (state === 'deleted' || state === 'purged') && styles.away,
      ]}
    >
      <Text style={styles.title}>
        Version {number}
        <Text style={styles.suffix}>{SUFFIXES[state]}</Text>
      </Text>
      <Text style={styles.line}>
        {`${sourceLine(version)} by ${maker}`.trim()} · {formatDay(createdAt, today)} · {formatBytes(size)}
      </Text>
      {note ? <Text style={styles.note}>“{note}”</Text> : null}
      {purged && (
        <Text style={styles.purged}>
          Removed by {remover}: {purged.reason}
        </Text>
      )}
      <Offers {...props} />
    </View>
  );
}

/** What can be done with the version. */
function Offers({ version, busy, onRestore, onHide, onBringBack }: VersionCardProps) {
  const styles = useStyles();
  const { url, current, canRestore, canDelete, canUndelete } = version;
  // The version in use can't be restored, even if the server marks it as restorable.
  const restorable = canRestore && !current;
  // Returning nothing also avoids an empty row with its margin.
  if (!url && !restorable && !canDelete && !canUndelete) return null;
  // Without Open and Restore the row can only begin with a ghost button, and then it is shifted to
  // the left. Open stays usable while a change is under way, as it doesn't alter the file.
  return (
    <View style={[styles.buttons, !url && !restorable && styles.plainButtons]}>
      {url && (
        <Button size="sm" variant="secondary" icon="external-link" onPress={() => openInApp(url)}>
          Open
        </Button>
      )}
      {restorable && (
        <Button size="sm" variant="secondary" icon="rotate-ccw" disabled={busy} onPress={onRestore}>
          Restore
        </Button>
      )}
      {canDelete && (
        <Button size="sm" variant="ghost" icon="trash-2" disabled={busy} onPress={onHide}>
          Hide
        </Button>
      )}
      {canUndelete && (
        <Button size="sm" variant="ghost" disabled={busy} onPress={onBringBack}>
          Bring back
        </Button>
      )}
    </View>
  );
}

/**
 * The fading applies to the whole card, its buttons included.
 */
const useStyles = createStyles((c) => ({
  card: {
    gap: 4,
    padding: 14,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  current: { borderColor: c.controlChecked },
  away: { opacity: 0.7 },
  title: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  suffix: { fontWeight: '400', color: c.textMuted },
  line: { ...type.small, color: c.textMuted },
  note: { ...type.body, marginTop: 2, color: c.textBody },
  purged: { ...type.small, color: c.warningText },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 6 },
  // Their words stand in line with the text above.
  plainButtons: { marginLeft: -14 },
}));
