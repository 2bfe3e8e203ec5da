/*
 * Shows the shared Unbuilt view under the name HomeScreen.
 */
import { Unbuilt } from '#/ui/unbuilt';

export function HomeScreen() {
  return <Unbuilt name="HomeScreen" />;
}
