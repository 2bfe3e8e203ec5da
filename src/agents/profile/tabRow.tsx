/*
 * Draws the tabs as a row that scrolls sideways and brings the selected one into view. Each tab's
 * horizontal position is recorded when it is laid out, in a ref because nothing drawn depends on
 * it. Scrolling has two triggers: a change of the selected tab, and the first layout of a tab that
 * is already selected.
 */
import { useEffect, useRef } from 'react';
import { Pressable, ScrollView, Text } from 'react-native';
import { createStyles } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';
import { TAB_LABELS, type TabId } from './tabs';

/**
 * Serves both as the row's side padding and as the gap left before a revealed tab, so the two stay
 * aligned.
 */
const EDGE = 16;

export interface TabBadge {
  text: string;
  /**
   * The warning colour gives way on the selected tab, where the badge takes the colour of the
   * label.
   */
  warns?: boolean;
}

interface TabRowProps {
  tabs: readonly TabId[];
  shown: TabId;
  badges: Partial<Record<TabId, TabBadge | null>>;
  onSelect: (tab: TabId) => void;
}

/** The names of the sections. The row scrolls so that the shown one begins at its edge. */
export function TabRow({ tabs, shown, badges, onSelect }: TabRowProps) {
  const styles = useStyles();
  const row = useRef<ScrollView>(null);
  const places = useRef(new Map<TabId, number>());

  // On the first render the position may not be known yet; `reveal` then does nothing and
  // `onLayout` takes over.
  useEffect(() => reveal(row.current, places.current.get(shown)), [shown]);

  return (
    <ScrollView
      ref={row}
      horizontal
      role="tablist"
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.tabs}
    >
      {tabs.map((tab) => {
        const on = tab === shown;
        const badge = badges[tab];
        return (
          <Pressable
            key={tab}
            role="tab"
            aria-selected={on}
            aria-label={[TAB_LABELS[tab], badge?.text].filter(Boolean).join(', ')}
            onPress={() => onSelect(tab)}
            onLayout={({ nativeEvent }) => {
              // Later layouts, for instance when a badge widens a tab, update the position without
              // scrolling, so the row doesn't move under the person's finger.
              const first = !places.current.has(tab);
              places.current.set(tab, nativeEvent.layout.x);
              // An address may ask for a tab far to the right.
              if (first && on) reveal(row.current, nativeEvent.layout.x);
            }}
            style={({ pressed }) => [styles.tab, on && styles.on, pressed && styles.pressed]}
          >
            <Text style={[styles.label, on && styles.onLabel]}>{TAB_LABELS[tab]}</Text>
            {badge && (
              <Text style={[styles.badge, on && styles.onBadge, badge.warns && !on && styles.warning]}>
                {badge.text}
              </Text>
            )}
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

/**
 * A tab at 200 scrolls the row to 184. The first tab sits at 16, which gives 0, and the lower
 * bound keeps the target from going negative.
 */
function reveal(row: ScrollView | null, place: number | undefined) {
  if (place !== undefined) row?.scrollTo({ x: Math.max(0, place - EDGE), animated: true });
}

const useStyles = createStyles((c) => ({
  strip: { flexGrow: 0, marginTop: 20 },
  tabs: { gap: 8, paddingHorizontal: EDGE },
  tab: {
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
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
  badge: { ...type.meta, color: c.textFaint },
  onBadge: { color: c.actionPrimaryText },
  warning: { color: c.warningText },
}));
