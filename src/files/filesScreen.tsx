import { Unbuilt } from '#/ui/unbuilt';

export function FilesScreen() {
  return <Unbuilt name="FilesScreen" />;
}
