/*
 * Loads what one relay did and lists it, with a line of text and a day for each entry. Until there
 * is a value it shows a spinner, or the error if there is one, and an empty answer gets a hint.
 * The panel mounts it only while the relay's activity is opened.
 */
import { Text, View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine, Hint } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useBotsApi } from './api';
import { activityLine } from './events';

/**
 * The answer has the newest first, so cutting it after 20 keeps the latest entries.
 */
const MOST = 20;

/** What a relay did last. */
export function RelayActivityList({ relayId }: { relayId: string }) {
  const styles = useStyles();
  const today = useToday();
  const { value, error } = useLoaded(relayId, useBotsApi().activity);
  // The value is looked at first: an error doesn't hide entries that are there.
  if (!value) return error ? <ErrorLine>{error}</ErrorLine> : <Spinner size={16} />;
  if (value.length === 0) return <Hint style={styles.nothing}>Nothing yet.</Hint>;
  return (
    <View style={styles.entries}>
      {value.slice(0, MOST).map((entry) => (
        <View key={entry.id}>
          <Text style={[styles.line, entry.action === 'refused' && styles.refused]}>
            {activityLine(entry)}
          </Text>
          <Text style={styles.day}>{formatDay(entry.at, today)}</Text>
        </View>
      ))}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  nothing: { marginTop: 0 },
  entries: { gap: 8 },
  line: { ...type.small, color: c.textBody },
  refused: { color: c.dangerText },
  day: { ...type.meta, color: c.textFaint },
}));
