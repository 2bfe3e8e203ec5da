import { View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { Choice } from './controls/choice';

export interface PickOption<Value extends string = string> {
  value: Value;
  label: string;
  detail?: string;
  disabled?: boolean;
}

/** A person or an agent to choose. The handle tells those of the same name apart. */
export function memberOption({ id, displayName, handle }: Member): PickOption {
  return { value: id, label: displayName, detail: `@${handle}` };
}

/** The value that is picked, or a list where several can be. */
export type Picked<Value extends string = string> = Value | readonly Value[] | null | undefined;

export function isPicked(picked: Picked, value: string): boolean {
  return Array.isArray(picked) ? picked.includes(value) : picked === value;
}

interface ChoicesProps<Value extends string> {
  value: Picked<NoInfer<Value>>;
  options: readonly PickOption<Value>[];
  onPick: (value: Value) => void;
}

/** A few to choose from. */
export function Choices<Value extends string>({ value: picked, options, onPick }: ChoicesProps<Value>) {
  const several = Array.isArray(picked);
  return (
    <View role={several ? 'group' : 'radiogroup'} style={{ gap: 8 }}>
      {options.map(({ value, ...words }) => (
        <Choice
          key={value}
          {...words}
          checkbox={several}
          on={isPicked(picked, value)}
          onPress={() => onPick(value)}
        />
      ))}
    </View>
  );
}
