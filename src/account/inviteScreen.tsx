import { Unbuilt } from '#/ui/unbuilt';

export function InviteScreen() {
  return <Unbuilt name="InviteScreen" />;
}
