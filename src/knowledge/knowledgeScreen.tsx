import { Unbuilt } from '#/ui/unbuilt';

export function KnowledgeScreen() {
  return <Unbuilt name="KnowledgeScreen" />;
}
