import { Unbuilt } from '#/ui/unbuilt';

export function JoinScreen() {
  return <Unbuilt name="JoinScreen" />;
}
