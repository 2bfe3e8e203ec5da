import { Unbuilt } from '#/ui/unbuilt';

export function ActivityScreen() {
  return <Unbuilt name="ActivityScreen" />;
}
