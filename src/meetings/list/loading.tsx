/*
 * Centres a small spinner with some room around it.
 */
import { View } from 'react-native';
import { Spinner } from '#/ui/controls/marks';

export function Loading() {
  return (
    <View style={{ alignItems: 'center', padding: 16 }}>
      <Spinner size={20} />
    </View>
  );
}
