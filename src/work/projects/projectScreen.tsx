import { Unbuilt } from '#/ui/unbuilt';

export function ProjectScreen(_: { id: string }) {
  return <Unbuilt name="ProjectScreen" />;
}
