import { Unbuilt } from '#/ui/unbuilt';

export function UsageScreen() {
  return <Unbuilt name="UsageScreen" />;
}
