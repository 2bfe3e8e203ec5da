import { Unbuilt } from '#/ui/unbuilt';

export function AutomationDetailScreen() {
  return <Unbuilt name="AutomationDetailScreen" />;
}
