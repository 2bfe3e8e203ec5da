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

export function VersionCard({ version, busy, onRestore, onHide, onBringBack }: VersionCardProps) {
  const styles = useStyles();
  const today = useToday();
  const { number, createdBy, createdAt, size, note, purged, url } = version;
  const state = versionState(version);
  const { maker, remover } = useWorkspaceValue((workspace) => ({
    maker: makerName(workspace, createdBy),
    remover: makerName(workspace, purged?.by),
  }));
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
      <View style={styles.buttons}>
        {url && (
          <Button size="sm" variant="secondary" icon="external-link" onPress={() => openInApp(url)}>
            Open
          </Button>
        )}
        {version.canRestore && !version.current && (
          <Button size="sm" variant="secondary" icon="rotate-ccw" disabled={busy} onPress={onRestore}>
            Restore
          </Button>
        )}
        {version.canDelete && (
          <Button size="sm" variant="ghost" icon="trash-2" disabled={busy} onPress={onHide}>
            Hide
          </Button>
        )}
        {version.canUndelete && (
          <Button size="sm" variant="ghost" disabled={busy} onPress={onBringBack}>
            Bring back
          </Button>
        )}
      </View>
    </View>
  );
}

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
}));
