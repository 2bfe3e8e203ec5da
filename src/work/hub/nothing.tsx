import { View } from 'react-native';
import { Hint } from '#/ui/controls/text';

/** Says in place of a list why there is none. */
export function Nothing({ text }: { text: string }) {
  return (
    <View style={{ paddingVertical: 40, paddingHorizontal: 32 }}>
      <Hint style={{ textAlign: 'center' }}>{text}</Hint>
    </View>
  );
}
