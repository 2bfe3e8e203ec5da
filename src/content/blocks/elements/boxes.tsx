/*
 * Draws options to tick, where either several or just one can be picked. Checkboxes and Radio each
 * work out what is picked and what a press means, and share Boxes for the drawing. No state is
 * kept here: a press goes to settle, and the ticks follow the value that comes back as a prop.
 */
import { Text, View } from 'react-native';
import type { BlockOption } from '#/core/records/blocks';
import { toggled } from '#/ui/controls/choice';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { TickBox } from '../pieces';
import type { ElementValue } from '../types';
import type { ElementProps } from './types';

export function Checkboxes({ element, value, disabled, settle }: ElementProps<'checkboxes'>) {
  // The initial choice counts only until there is a value. An empty list is a value too, so
  // clearing the last tick doesn't bring the initial ones back.
  const picked = pickedIn(value) ?? [element.initial ?? []].flat();
  return (
    <Boxes
      role="checkbox"
      options={element.options}
      picked={picked}
      disabled={disabled}
      onPick={(option) => settle({ values: toggled(picked, option) })}
    />
  );
}

export function Radio({ element, value, disabled, settle }: ElementProps<'radio'>) {
  return (
    <Boxes
      role="radio"
      options={element.options}
      picked={pickedIn(value) ?? [element.initial ?? '']}
      disabled={disabled}
      onPick={(option) => settle({ value: option })}
    />
  );
}

/**
 * Gives undefined without a value, so that callers can fall back with "??". A single { value: 'a'
 * } becomes ['a'].
 */
function pickedIn(value: ElementValue | undefined): string[] | undefined {
  return value && (value.values ?? [value.value]);
}

interface BoxesProps {
  role: 'checkbox' | 'radio';
  options: BlockOption[];
  picked: string[];
  disabled: boolean;
  onPick: (value: string) => void;
}

/**
 * Options are told apart by value, so two with the same one would be ticked together.
 */
function Boxes({ role, options, picked, disabled, onPick }: BoxesProps) {
  const styles = useStyles();
  return (
    <View role={role === 'radio' ? 'radiogroup' : 'group'}>
      {options.map(({ text, value }) => (
        <Pressable
          key={value}
          role={role}
          aria-checked={picked.includes(value)}
          disabled={disabled}
          onPress={() => onPick(value)}
          style={[styles.option, disabled && styles.dimmed]}
        >
          <TickBox on={picked.includes(value)} round={role === 'radio'} />
          <Text style={styles.text}>{text}</Text>
        </Pressable>
      ))}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  option: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 6 },
  dimmed: { opacity: 0.4 },
  text: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, flex: 1, color: c.textBody },
}));
