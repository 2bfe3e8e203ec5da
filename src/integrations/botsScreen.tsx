import { Unbuilt } from '#/ui/unbuilt';

export function BotsScreen() {
  return <Unbuilt name="BotsScreen" />;
}
