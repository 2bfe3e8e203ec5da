import { Text } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { Card, KeyValues } from '#/ui/controls/card';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { localTime } from './localTime';

/** What else the workspace knows of a person. */
export function Details({ person: { timeZone, joinedAt, email } }: { person: Member }) {
  const styles = useStyles();
  const today = useToday();
  const time = localTime(timeZone, new Date());
  const joined = formatDay(joinedAt, today);
  const rows = [
    ['Local time', time && `${time} · ${timeZone}`],
    ['Joined', joined],
    ['Email', email],
  ] as const;
  return (
    <Card pad style={styles.card}>
      <KeyValues
        rows={rows.flatMap(([label, value]) =>
          // Zones and addresses can be long, and are no use when they are cut.
          value
            ? [
                [
                  label,
                  <Text key={label} style={styles.value}>
                    {value}
                  </Text>,
                ] as const,
              ]
            : [],
        )}
      />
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
