import { Unbuilt } from '#/ui/unbuilt';

export function ComputersScreen() {
  return <Unbuilt name="ComputersScreen" />;
}
