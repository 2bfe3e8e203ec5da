/*
 * Shows the one text that the cold start measure awaits.
 */
import { Text } from 'react-native';

export default function Page() {
  return <Text>Nothing here</Text>;
}
