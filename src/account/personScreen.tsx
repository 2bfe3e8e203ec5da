import { Unbuilt } from '#/ui/unbuilt';

export function PersonScreen() {
  return <Unbuilt name="PersonScreen" />;
}
