import { Unbuilt } from '#/ui/unbuilt';

export function MembersScreen() {
  return <Unbuilt name="MembersScreen" />;
}
