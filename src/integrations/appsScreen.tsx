import { Unbuilt } from '#/ui/unbuilt';

export function AppsScreen() {
  return <Unbuilt name="AppsScreen" />;
}
