import { Unbuilt } from '#/ui/unbuilt';

export function ThreadScreen() {
  return <Unbuilt name="ThreadScreen" />;
}
