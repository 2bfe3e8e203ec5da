import { Text, View } from 'react-native';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { needYou } from '../rules/needs';

/** What a task wants of the member. */
export function NeedBadge({ children }: { children: string }) {
  const styles = useStyles();
  return (
    <View style={styles.badge}>
      <Text numberOfLines={1} style={styles.badgeText}>
        {children}
      </Text>
    </View>
  );
}

/** How many things wait on the member; nothing when none does. */
export function Waiting({ count }: { count: number | undefined }) {
  const styles = useStyles();
  if (!count) return null;
  return (
    <View role="img" aria-label={needYou(count)} style={styles.waiting}>
      <View style={styles.dot} />
      <Text style={styles.count}>{count}</Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  badge: {
    flexShrink: 1,
    paddingHorizontal: 7,
    paddingVertical: 1,
    borderWidth: 1,
    borderRadius: 6,
    borderColor: c.warningLine,
    backgroundColor: c.warningSoft,
  },
  badgeText: { fontFamily: fonts.sans, fontSize: 12.5, fontWeight: '600', color: c.warningText },
  waiting: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: c.warningText },
  count: { fontFamily: fonts.sans, fontSize: 13.5, fontWeight: '600', color: c.warningText },
}));
