/*
 * Renders one pressable line that names the zone in use, adds "(yours)" when it equals what
 * `timeZone()` returns, and hands each press to `onPress`. It keeps no state: the caller owns the
 * zone and decides what the press opens.
 */
import { Text } from 'react-native';
import { timeZone } from '#/platform/locale';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { zoneName } from '../../times/zones';

/** Says where the chosen times are read, and leads to other zones. */
export function ZoneLine({ zone, onPress }: { zone: string; onPress: () => void }) {
  // The check against `timeZone()` runs in each render. For another zone it yields false, which
  // React leaves out, so the full stop follows the name directly.
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      hitSlop={6}
      onPress={onPress}
      style={({ pressed }) => [styles.line, pressed && styles.pressed]}
    >
      <Icon name="globe" size={15} color={c.textFaint} style={styles.icon} />
      <Text style={styles.words}>
        Times in {zoneName(zone)}
        {zone === timeZone() && ' (yours)'}. Everyone sees it in their own time.{' '}
        <Text style={styles.link}>Change</Text>
      </Text>
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  line: { flexDirection: 'row', gap: 8, marginTop: 20, marginHorizontal: 2 },
  pressed: { opacity: 0.7 },
  icon: { marginTop: 1 },
  words: { ...type.small, flex: 1, color: c.textFaint },
  link: { fontWeight: '600', color: c.textLink },
}));
