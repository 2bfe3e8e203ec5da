/*
 * Draws a horizontally scrolling row of chips, one for each entry of TABS and in its order, with
 * the selected one marked. It keeps no choice of its own: a press only reports the tab's id
 * through onSelect, and another chip lights up once the caller passes a new selected. The numbers
 * come from count, which is called for each tab on each render.
 */
import { Pressable, ScrollView, Text, View } from 'react-native';
import { createStyles } from '#/ui/theme';
import { fonts, radius } from '#/ui/tokens';
import { type InboxTab, TABS } from './inboxRules';

interface ChipsProps {
  selected: InboxTab;
  onSelect: (tab: InboxTab) => void;
  count: (tab: InboxTab) => number;
}

/** The lists of the activity screen, each with how much is new in it. */
export function Chips({ selected, onSelect, count }: ChipsProps) {
  const styles = useStyles();
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.chips}
      role="tablist"
    >
      {TABS.map(({ id, label }) => {
        const n = count(id);
        const on = id === selected;
        // At 0 the badge is left out and the label stands alone. With 120 the badge shows 99+ to
        // stay narrow, while the spoken label still carries the exact 120.
        return (
          <Pressable
            key={id}
            role="tab"
            aria-label={n > 0 ? `${label}, ${n}` : label}
            aria-selected={on}
            onPress={() => onSelect(id)}
            style={[styles.chip, on && styles.chipOn]}
          >
            <Text style={[styles.label, on && styles.labelOn]}>{label}</Text>
            {n > 0 && (
              <View style={[styles.count, on && styles.countOn]}>
                <Text style={[styles.countText, on && styles.labelOn]}>{n > 99 ? '99+' : n}</Text>
              </View>
            )}
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

/**
 * A ScrollView grows and shrinks along its parent by default. strip turns both off, so that the
 * row keeps the height of its chips within a column.
 */
const useStyles = createStyles((c) => ({
  strip: { flexGrow: 0, flexShrink: 0 },
  chips: { gap: 8, paddingHorizontal: 16, paddingBottom: 10 },
  chip: {
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    paddingHorizontal: 14,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  chipOn: { borderColor: c.actionPrimaryBg, backgroundColor: c.actionPrimaryBg },
  label: { fontFamily: fonts.sans, fontSize: 14, fontWeight: '600', color: c.textMuted },
  labelOn: { color: c.actionPrimaryText },
  count: {
    minWidth: 20,
    height: 18,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 5,
    borderRadius: radius.pill,
    backgroundColor: c.surfaceSelected,
  },
  countOn: { backgroundColor: 'rgba(128,128,128,0.35)' },
  countText: { fontFamily: fonts.mono, fontSize: 10.5, fontWeight: '600', color: c.textMuted },
}));
