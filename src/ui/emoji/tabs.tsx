/*
 * Draws the picker's categories as a strip of tabs with equal shares of the width, and reports
 * which one is pressed. It holds no selection itself: a press changes the look only once the
 * caller passes another `shown`.
 */
import { View } from 'react-native';
import { Icon } from '../icon';
import { Pressable } from '../pressable';
import { createStyles, useTheme } from '../theme';
import { TABS, type TabKey } from './pickerList';

interface TabsProps {
  shown: TabKey;
  /** The workspace has emoji of its own. */
  withOwn: boolean;
  onPress: (tab: TabKey) => void;
}

export function Tabs({ shown, withOwn, onPress }: TabsProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // Only the tab goes; the list without a query still has the workspace's head.
  const tabs = withOwn ? TABS : TABS.filter(({ key }) => key !== 'custom');
  return (
    <View role="tablist" style={styles.strip}>
      {tabs.map(({ key, icon, label }) => {
        // A selected tab keeps its background while pressed; the pressed colour shows only on the
        // others.
        const selected = key === shown;
        return (
          <View key={key} style={styles.share}>
            <Pressable
              role="tab"
              aria-label={label}
              aria-selected={selected}
              hitSlop={4}
              onPress={() => onPress(key)}
              style={({ pressed }) => [styles.tab, selected ? styles.selected : pressed && styles.pressed]}
            >
              <Icon name={icon} size={18} color={selected ? c.textStrong : c.textFaint} />
              {selected && <View style={styles.underline} />}
            </Pressable>
          </View>
        );
      })}
    </View>
  );
}

/**
 * The underline's offset of -7 is the strip's bottom padding of 6 plus its border of 1, so these
 * three have to change together.
 */
const useStyles = createStyles((c) => ({
  strip: {
    flexDirection: 'row',
    marginTop: 10,
    paddingBottom: 6,
    borderBottomWidth: 1,
    borderBottomColor: c.line,
  },
  share: { flex: 1, alignItems: 'center' },
  tab: { width: 34, height: 32, borderRadius: 9, alignItems: 'center', justifyContent: 'center' },
  selected: { backgroundColor: c.surfaceSelected },
  pressed: { backgroundColor: c.surfaceHover },
  // Lies on the strip's line.
  underline: { position: 'absolute', bottom: -7, width: 22, height: 2, backgroundColor: c.textStrong },
}));
