import { Unbuilt } from '#/ui/unbuilt';

export function ArchivedScreen() {
  return <Unbuilt name="ArchivedScreen" />;
}
