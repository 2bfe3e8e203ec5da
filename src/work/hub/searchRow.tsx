/*
 * Draws the hub's search field and, where a layout is given, a switch between list, board and
 * calendar beside it. Both parts are controlled from outside: the text and the chosen layout come
 * in as props, and typing or pressing only calls back. Nothing changes on screen until the owner
 * passes the new values down.
 */
import { View } from 'react-native';
import { SearchInput } from '#/ui/controls/input';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { radius } from '#/ui/tokens';
import type { View as Layout } from './place';

interface SearchRowProps {
  /** What is searched, as the field says it. */
  label: string;
  search: string;
  onSearch: (text: string) => void;
  /** Absent where there is only a list. */
  view?: Layout;
  /**
   * Required even without `view`, though nothing calls it then, since the switch is not drawn.
   */
  onView: (view: Layout) => void;
}

export function SearchRow({ label, search, onSearch, view, onView }: SearchRowProps) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <View style={styles.field}>
        <SearchInput
          placeholder={label}
          aria-label={label}
          maxLength={200}
          autoCorrect={false}
          value={search}
          onChangeText={onSearch}
          style={styles.input}
        />
      </View>
      {view && <ViewSwitch view={view} onView={onView} />}
    </View>
  );
}

/**
 * Value, spoken label and icon of each layout, in the order they are drawn. `as const` keeps the
 * literal types, which lets `each` go to `onView` as a layout.
 */
const VIEWS = [
  ['list', 'List', 'list'],
  ['board', 'Board', 'kanban'],
  ['calendar', 'Calendar', 'calendar'],
] as const;

/**
 * Holds no choice of its own. Pressing the layout that is already on calls `onView` again with the
 * same value.
 */
function ViewSwitch({ view, onView }: { view: Layout; onView: (view: Layout) => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.views}>
      {VIEWS.map(([each, label, icon]) => (
        <Pressable
          key={each}
          role="button"
          aria-label={label}
          aria-selected={each === view}
          onPress={() => onView(each)}
          style={({ pressed }) => [styles.view, each === view && styles.on, pressed && styles.pressed]}
        >
          <Icon name={icon} size={18} color={each === view ? c.actionPrimaryText : c.textMuted} />
        </Pressable>
      ))}
    </View>
  );
}

/**
 * The switch matches the least height of the field: buttons of 38 and a padding of 3 above and
 * below make 44.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', gap: 10, paddingHorizontal: 16, paddingTop: 10 },
  field: { flex: 1 },
  input: { minHeight: 44, paddingVertical: 9 },
  views: {
    flexDirection: 'row',
    padding: 3,
    borderRadius: 14,
    backgroundColor: c.surfaceSunken,
  },
  view: { width: 40, height: 38, alignItems: 'center', justifyContent: 'center', borderRadius: radius.lg },
  on: { backgroundColor: c.actionPrimaryBg },
  pressed: { opacity: 0.7 },
}));
