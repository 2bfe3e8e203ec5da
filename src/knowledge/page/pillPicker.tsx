/*
 * Lets a person choose one of many options from a sideways row of pills. The choice itself lives
 * with the caller: `value` comes in, a tap reports the id through `onChange`, and the pill changes
 * once the new `value` arrives. The row opens at the chosen pill, or at the first one when no
 * option has that id.
 */
import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { LongList } from '#/platform/longList';
import { Hint, Label } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { fonts, radius } from '#/ui/tokens';

export interface PillOption {
  /** The empty text is an id as any other. */
  id: string;
  label: string;
}

interface PillPickerProps {
  label: string;
  options: readonly PillOption[];
  /**
   * The id of the chosen option. An id that isn't among the options is allowed and leaves every
   * pill unchecked.
   */
  value: string;
  /**
   * Also called when the chosen pill is tapped again, so the caller must be able to take the same
   * id twice.
   */
  onChange: (id: string) => void;
  hint?: string;
}

/** One of many short choices, such as people or rooms, in a row that scrolls sideways. */
export function PillPicker({ label, options, value, onChange, hint }: PillPickerProps) {
  const styles = useStyles();
  // Once: afterwards the row stays where the finger left it.
  const [start] = useState(() =>
    Math.max(
      0,
      options.findIndex(({ id }) => id === value),
    ),
  );
  // The list draws its items from `data`, which stays the same when the choice moves; `extraData`
  // tells it to draw them again, or the old pill could stay lit. The empty id needs a key of its
  // own and gets "none", so ids have to be unique and no other option may use that word.
  return (
    <View>
      <Label>{label}</Label>
      <View role="radiogroup" aria-label={label} style={styles.row}>
        <LongList
          horizontal
          data={options as PillOption[]}
          extraData={value}
          keyExtractor={({ id }) => id || 'none'}
          estimatedItemSize={110}
          initialScrollIndex={start}
          showsHorizontalScrollIndicator={false}
          style={styles.list}
          renderItem={({ item }) => {
            // Compared by id, so an empty `value` checks the option with the empty id, if there is
            // one.
            const on = item.id === value;
            // Styles later in the array win: the chosen colours replace the plain ones, and
            // pressing only adds the fading.
            return (
              <Pressable
                role="radio"
                aria-checked={on}
                onPress={() => onChange(item.id)}
                style={({ pressed }) => [styles.pill, on && styles.on, pressed && styles.pressed]}
              >
                <Text numberOfLines={1} style={[styles.text, on && styles.onText]}>
                  {item.label}
                </Text>
              </Pressable>
            );
          }}
        />
      </View>
      {hint ? <Hint>{hint}</Hint> : null}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  // It runs out to the edges of the sheet around it.
  row: { height: 38, marginHorizontal: -16 },
  list: { height: 38 },
  pill: {
    height: 38,
    maxWidth: 240,
    justifyContent: 'center',
    marginLeft: 8,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: radius.pill,
    borderColor: c.lineStrong,
    backgroundColor: c.surfaceRaised,
  },
  on: { borderColor: c.actionPrimaryBg, backgroundColor: c.actionPrimaryBg },
  pressed: { opacity: 0.7 },
  text: { fontFamily: fonts.sans, fontSize: 14, fontWeight: '500', color: c.textBody },
  onText: { color: c.actionPrimaryText },
}));
