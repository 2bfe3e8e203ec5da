/*
 * Lists a person's local time, joining day and email in a card, leaving out whatever has no value.
 */
import { Text } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { formatDay } from '#/core/text/format';
import { useNow } from '#/core/today';
import { Card, KeyValues } from '#/ui/controls/card';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { localTime } from './localTime';

/** What else the workspace knows of a person. */
export function Details({ person: { timeZone, joinedAt, email } }: { person: Member }) {
  const styles = useStyles();
  const now = useNow();
  // Undefined without a time zone, and also when the phone doesn't know the zone that was typed.
  const time = localTime(timeZone, now);
  // The zone is shown only together with a time, so an unknown zone drops the whole row. The
  // filter looks at the second item of each pair, which keeps a label from standing alone.
  const rows = [
    ['Local time', time && `${time} · ${timeZone}`],
    ['Joined', formatDay(joinedAt, now)],
    ['Email', email],
  ].filter(([, value]) => value);
  // Zones and addresses can be long, and are no use when they are cut.
  const whole = (value?: string) => <Text style={styles.value}>{value}</Text>;
  return (
    <Card pad style={styles.card}>
      <KeyValues rows={rows.map(([label = '', value]) => [label, whole(value)])} />
    </Card>
  );
}

const useStyles = createStyles((c) => ({
  card: { marginHorizontal: 0 },
  value: {
    maxWidth: '100%',
    fontFamily: fonts.sans,
    fontSize: 14,
    color: c.textBody,
    textAlign: 'right',
  },
}));
