import { Unbuilt } from '#/ui/unbuilt';

export function KnowledgePageScreen() {
  return <Unbuilt name="KnowledgePageScreen" />;
}
