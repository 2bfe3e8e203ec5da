import { View } from 'react-native';
import { Spinner } from '#/ui/controls/marks';

/** Stands where a list will. */
export function Loading() {
  return (
    <View style={{ alignItems: 'center', padding: 40 }}>
      <Spinner size={22} />
    </View>
  );
}
