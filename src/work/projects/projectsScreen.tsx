import { Unbuilt } from '#/ui/unbuilt';

export function ProjectsScreen() {
  return <Unbuilt name="ProjectsScreen" />;
}
