import { Unbuilt } from '#/ui/unbuilt';

export function FeedsScreen() {
  return <Unbuilt name="FeedsScreen" />;
}
