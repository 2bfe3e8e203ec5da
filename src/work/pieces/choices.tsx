/*
 * Draws options as a radio group and reports the value of the one pressed. It keeps no choice
 * itself: the caller's value decides which option is on, and null or undefined leaves all of them
 * off.
 */
import { View } from 'react-native';
import { Choice } from '#/ui/controls/choice';

export interface PickOption<Value extends string = string> {
  /**
   * Serves as the React key too, so it has to be unique within a list.
   */
  value: Value;
  label: string;
  detail?: string;
  disabled?: boolean;
}

interface ChoicesProps<Value extends string> {
  /**
   * NoInfer leaves it to options and onPick to settle the type, so a value that is none of theirs
   * fails to compile instead of widening it.
   */
  value: NoInfer<Value> | null | undefined;
  options: readonly PickOption<Value>[];
  onPick: (value: Value) => void;
}

/** A few to choose one from. */
export function Choices<Value extends string>({ value, options, onPick }: ChoicesProps<Value>) {
  return (
    <View role="radiogroup" style={{ gap: 8 }}>
      {options.map((option) => (
        <Choice
          key={option.value}
          on={option.value === value}
          label={option.label}
          detail={option.detail}
          disabled={option.disabled}
          onPress={() => onPick(option.value)}
        />
      ))}
    </View>
  );
}
