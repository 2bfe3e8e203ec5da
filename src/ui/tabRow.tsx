import { useEffect, useRef } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { ScrollView } from '#/platform/scrollView';
import { Pressable } from './pressable';
import { createStyles } from './theme';
import { fonts, radius } from './tokens';

const EDGE = 16;

interface Tab<Id extends string> {
  id: Id;
  label: string;
  /** The number of things in the tab, or a word on how it stands. For 0 there is no badge. */
  badge?: string | number | null;
  /** The badge tells of something left to do. */
  warns?: boolean;
}

interface TabRowProps<Id extends string> {
  tabs: readonly Tab<Id>[];
  shown: Id;
  onSelect: (id: Id) => void;
  /** Scrolls so that the shown one begins at the row's edge: for many tabs, and for addresses that ask for one. */
  reveals?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The lists or sections of a screen by name, in a row that scrolls when there are more than fit. */
export function TabRow<Id extends string>({ tabs, shown, onSelect, reveals, style }: TabRowProps<Id>) {
  const styles = useStyles();
  const row = useRef<ScrollView>(null);
  const places = useRef(new Map<Id, number>());

  useEffect(() => {
    if (reveals) reveal(row.current, places.current.get(shown));
  }, [reveals, shown]);

  return (
    <ScrollView
      ref={row}
      horizontal
      role="tablist"
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={[styles.row, style]}
      contentContainerStyle={styles.tabs}
    >
      {tabs.map(({ id, label, badge, warns }) => {
        const on = id === shown;
        return (
          <Pressable
            key={id}
            role="tab"
            aria-selected={on}
            aria-label={badge ? `${label}, ${badge}` : label}
            onPress={() => onSelect(id)}
            onLayout={({ nativeEvent: { layout } }) => {
              places.current.set(id, layout.x);
              // The tab moves when badges come in the tabs before it.
              if (reveals && on) reveal(row.current, layout.x);
            }}
            style={({ pressed }) => [styles.tab, on && styles.on, pressed && styles.pressed]}
          >
            <Text style={[styles.label, on && styles.onText]}>{label}</Text>
            {badge ? (
              <View style={[styles.badge, warns && styles.warningBadge, on && styles.onBadge]}>
                <Text style={[styles.badgeText, warns && styles.warning, on && styles.onText]}>
                  {typeof badge === 'number' && badge > 99 ? '99+' : badge}
                </Text>
              </View>
            ) : null}
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

function reveal(row: ScrollView | null, place: number | undefined) {
  if (place !== undefined) row?.scrollTo({ x: Math.max(0, place - EDGE), animated: true });
}

const useStyles = createStyles((c) => ({
  row: { flexGrow: 0, flexShrink: 0 },
  tabs: { gap: 8, paddingHorizontal: EDGE },
  tab: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: radius.pill,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  on: { borderColor: c.actionPrimaryBg, backgroundColor: c.actionPrimaryBg },
  pressed: { opacity: 0.7 },
  label: { fontFamily: fonts.sans, fontSize: 14, fontWeight: '600', color: c.textMuted },
  onText: { color: c.actionPrimaryText },
  badge: {
    minWidth: 20,
    minHeight: 18,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    borderRadius: radius.pill,
    backgroundColor: c.surfaceSelected,
  },
  warningBadge: { backgroundColor: c.warningSoft },
  onBadge: { backgroundColor: 'rgba(128,128,128,0.35)' },
  badgeText: { fontFamily: fonts.mono, fontSize: 10.5, fontWeight: '600', color: c.textMuted },
  warning: { color: c.warningText },
}));
