/*
 * Draws a horizontally scrolling row of pill-shaped tabs, with the one named by `selected` filled
 * in. It keeps no state of its own: a press passes the tab's key to `onSelect`, and the highlight
 * moves once the parent hands back a new `selected`.
 */
import { Pressable, ScrollView, Text } from 'react-native';
import { createStyles } from '#/ui/theme';
import { fonts, radius } from '#/ui/tokens';

export type Tab = 'all' | 'due' | 'people';

interface TabsProps {
  selected: Tab;
  /** How many pages have facts that are due for review. */
  due: number;
  /**
   * Called on a press of the tab that is already selected, too.
   */
  onSelect: (tab: Tab) => void;
}

export function Tabs({ selected, due, onSelect }: TabsProps) {
  const styles = useStyles();
  // Key and label, in the order they are drawn. The count joins the label only above zero: 3 gives
  // "Review due · 3", 0 gives "Review due".
  const tabs: [Tab, string][] = [
    ['all', 'All'],
    ['due', due > 0 ? `Review due · ${due}` : 'Review due'],
    ['people', 'People'],
  ];
  return (
    <ScrollView
      horizontal
      role="tablist"
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.tabs}
    >
      {tabs.map(([tab, label]) => {
        const on = tab === selected;
        return (
          <Pressable
            key={tab}
            role="tab"
            aria-selected={on}
            onPress={() => onSelect(tab)}
            style={({ pressed }) => [styles.tab, on && styles.on, pressed && styles.pressed]}
          >
            <Text style={[styles.label, on && styles.onLabel]}>{label}</Text>
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

/**
 * A ScrollView grows and shrinks by default; with both set to 0 the strip keeps the height of its
 * tabs in a column.
 */
const useStyles = createStyles((c) => ({
  strip: { flexGrow: 0, flexShrink: 0 },
  tabs: { gap: 8, paddingHorizontal: 16, paddingBottom: 10 },
  tab: {
    height: 36,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: radius.pill,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  on: { borderColor: c.actionPrimaryBg, backgroundColor: c.actionPrimaryBg },
  pressed: { opacity: 0.7 },
  label: { fontFamily: fonts.sans, fontSize: 14, fontWeight: '600', color: c.textMuted },
  onLabel: { color: c.actionPrimaryText },
}));
