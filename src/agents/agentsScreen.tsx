import { Unbuilt } from '#/ui/unbuilt';

export function AgentsScreen() {
  return <Unbuilt name="AgentsScreen" />;
}
