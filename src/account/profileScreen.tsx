import { Unbuilt } from '#/ui/unbuilt';

export function ProfileScreen() {
  return <Unbuilt name="ProfileScreen" />;
}
