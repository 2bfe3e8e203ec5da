import { View } from 'react-native';
import { Choice } from './controls/choice';

export interface PickOption<Value extends string = string> {
  value: Value;
  label: string;
  detail?: string;
  disabled?: boolean;
}

interface ChoicesProps<Value extends string> {
  /** Of a list, any number can be on. */
  value: NoInfer<Value> | readonly NoInfer<Value>[] | null | undefined;
  options: readonly PickOption<Value>[];
  onPick: (value: Value) => void;
}

/** A few to choose from. */
export function Choices<Value extends string>({ value, options, onPick }: ChoicesProps<Value>) {
  const several = Array.isArray(value);
  return (
    <View role={several ? 'group' : 'radiogroup'} style={{ gap: 8 }}>
      {options.map((option) => (
        <Choice
          key={option.value}
          single={several}
          on={several ? value.includes(option.value) : option.value === value}
          label={option.label}
          detail={option.detail}
          disabled={option.disabled}
          onPress={() => onPick(option.value)}
        />
      ))}
    </View>
  );
}
