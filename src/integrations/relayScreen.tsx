import { Unbuilt } from '#/ui/unbuilt';

export function RelayScreen() {
  return <Unbuilt name="RelayScreen" />;
}
