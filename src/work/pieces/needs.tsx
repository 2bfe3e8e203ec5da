/*
 * Draws a short text as a bordered badge in the theme's warning colours.
 */
import { Text, View } from 'react-native';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';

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

/**
 * The badge may shrink in a crowded row. Together with the limit of one line, that ends a long
 * text in an ellipsis instead of making the badge taller.
 */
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
}));
