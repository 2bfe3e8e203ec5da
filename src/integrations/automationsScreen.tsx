import { Unbuilt } from '#/ui/unbuilt';

export function AutomationsScreen() {
  return <Unbuilt name="AutomationsScreen" />;
}
