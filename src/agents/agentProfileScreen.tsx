import { Unbuilt } from '#/ui/unbuilt';

export function AgentProfileScreen() {
  return <Unbuilt name="AgentProfileScreen" />;
}
