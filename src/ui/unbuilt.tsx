import { Text, View } from 'react-native';

/** Stands where a screen's route is already reachable but the screen isn't written yet. */
export function Unbuilt({ name }: { name: string }) {
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
      <Text>{name}</Text>
    </View>
  );
}
