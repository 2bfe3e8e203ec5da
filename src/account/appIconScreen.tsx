import { Unbuilt } from '#/ui/unbuilt';

export function AppIconScreen() {
  return <Unbuilt name="AppIconScreen" />;
}
