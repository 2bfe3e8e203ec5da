/*
 * Shows a searchable list of time zones in a full sheet and reports the one that is tapped.
 * `ZoneSheet` only sets up the frame and passes the rest of its props on, while `Zones` holds the
 * search text and filters with it. The selected zone belongs to the caller: a tap goes out through
 * `onPick`, and the sheet is then closed.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { LongList } from '#/platform/longList';
import { SearchInput } from '#/ui/controls/input';
import { Hint } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles, useTheme } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';
import { zoneName, zones } from '../../times/zones';

interface ZonesProps {
  value: string;
  onPick: (zone: string) => void;
}

/** Picks the zone in which the times are read. */
export function ZoneSheet({ onClose, ...list }: ZonesProps & { onClose: () => void }) {
  return (
    <Sheet full scroll={false} title="Time zone" onClose={onClose}>
      <Zones {...list} />
    </Sheet>
  );
}

/**
 * Caps the rows after filtering, so a zone beyond the first 60 can still be reached by typing more
 * of it.
 */
const MOST = 60;

function Zones({ value, onPick }: ZonesProps) {
  const styles = useStyles();
  const { close } = useSheet();
  // The state has no setter, so the list from the first render serves every later keystroke.
  const [all] = useState(zones);
  const [typed, setTyped] = useState('');
  // Zone ids have underscores where people type spaces: " New York " becomes "new_york" and is
  // found in "America/New_York". Without the replacement, names of two words would not match.
  const part = typed.trim().toLowerCase().replaceAll(' ', '_');
  // The search goes through the raw ids, not through what `zoneName` displays. With nothing typed,
  // `part` is empty, each id includes it, and the first 60 zones are shown.
  const found = all.filter((zone) => zone.toLowerCase().includes(part)).slice(0, MOST);
  return (
    <View style={styles.body}>
      <SearchInput
        autoFocus
        autoCorrect={false}
        placeholder="Search cities"
        value={typed}
        onChangeText={setTyped}
      />
      <LongList
        data={found}
        extraData={value}
        keyExtractor={(zone) => zone}
        estimatedItemSize={46}
        renderItem={({ item }) => (
          <ZoneRow
            zone={item}
            on={item === value}
            onPress={() => {
              // The choice is reported before the sheet is told to close.
              onPick(item);
              close();
            }}
          />
        )}
        ListEmptyComponent={<Hint>No city matches.</Hint>}
        showsVerticalScrollIndicator={false}
        style={styles.list}
      />
    </View>
  );
}

function ZoneRow({ zone, on, onPress }: { zone: string; on: boolean; onPress: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-selected={on}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Text style={styles.name}>{zoneName(zone)}</Text>
      {on && <Icon name="check" size={18} color={c.success} />}
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  body: { flex: 1, gap: 12 },
  list: { flex: 1 },
  row: {
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 10,
    borderRadius: radius.lg,
  },
  pressed: { backgroundColor: c.surfaceHover },
  name: { ...type.body, flex: 1, color: c.textBody },
}));
