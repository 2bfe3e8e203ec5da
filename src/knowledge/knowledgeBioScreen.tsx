import { Unbuilt } from '#/ui/unbuilt';

export function KnowledgeBioScreen() {
  return <Unbuilt name="KnowledgeBioScreen" />;
}
