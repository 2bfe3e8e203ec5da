import { Unbuilt } from '#/ui/unbuilt';

export function TaskScreen(_: { id: string }) {
  return <Unbuilt name="TaskScreen" />;
}
