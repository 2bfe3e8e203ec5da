import { Unbuilt } from '#/ui/unbuilt';

export function WorkScreen() {
  return <Unbuilt name="WorkScreen" />;
}
