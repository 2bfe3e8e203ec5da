import { Unbuilt } from '#/ui/unbuilt';

export function TodoDetailScreen(_: { id: string }) {
  return <Unbuilt name="TodoDetailScreen" />;
}
