/*
 * Renders only `Unbuilt`, with ServerScreen as the name to show.
 */
import { Unbuilt } from '#/ui/unbuilt';

export function ServerScreen() {
  return <Unbuilt name="ServerScreen" />;
}
