import { Unbuilt } from '#/ui/unbuilt';

export function ConnectionsScreen() {
  return <Unbuilt name="ConnectionsScreen" />;
}
