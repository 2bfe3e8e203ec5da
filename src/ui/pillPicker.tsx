/*
 * Draws a labelled row of pills of which one is on, and holds no choice of its own. The caller
 * passes `value`, and both a tap on a pill and a pick from the search end in `onChange`, after
 * which the caller has to pass the new `value` for the row to change. `SidewaysList` lays out the
 * row and gets the current value as well, because what it draws depends on it.
 */
import { Text, View } from 'react-native';
import type { PickOption } from './choices';
import { Hint, Label } from './controls/text';
import { Pressable } from './pressable';
import { SidewaysList } from './sidewaysList';
import { createStyles } from './theme';
import { fonts, radius } from './tokens';

interface PillPickerProps {
  /**
   * Serves three times: as the words above the row, as the group's name for screen readers and as
   * the title of the search.
   */
  label: string;
  /** Their details only show in the search. */
  options: readonly PickOption[];
  /**
   * Where no option has this value, no pill is on.
   */
  value: string;
  /**
   * Also called when the pill that is already on is tapped, with the same value, so a tap can't
   * clear the choice.
   */
  onChange: (value: string) => void;
  hint?: string;
}

/** One of many short choices, such as people or rooms, in a row that scrolls sideways. */
export function PillPicker({ label, options, value, onChange, hint }: PillPickerProps) {
  const styles = useStyles();
  return (
    <View>
      <Label>{label}</Label>
      <View role="radiogroup" aria-label={label}>
        <SidewaysList
          items={options}
          keyOf={(option) => option.value || 'none'}
          isChosen={(option) => option.value === value}
          search={{
            title: label,
            wordsOf: (option) => option,
            // Hands over just the value, as a tap on a pill does, so the caller needn't know which
            // way it came.
            onPick: (option) => onChange(option.value),
          }}
          extraData={value}
          height={38}
          width={110}
          draw={(option) => {
            const on = option.value === value;
            return (
              <Pressable
                role="radio"
                aria-checked={on}
                onPress={() => onChange(option.value)}
                style={({ pressed }) => [styles.pill, on && styles.on, pressed && styles.pressed]}
              >
                <Text numberOfLines={1} style={[styles.text, on && styles.onText]}>
                  {option.label}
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
  pill: {
    flex: 1,
    maxWidth: 240,
    justifyContent: 'center',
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
