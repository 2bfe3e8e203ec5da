import { Unbuilt } from '#/ui/unbuilt';

export function AppViewScreen() {
  return <Unbuilt name="AppViewScreen" />;
}
