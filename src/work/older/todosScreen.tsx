import { Unbuilt } from '#/ui/unbuilt';

export function TodosScreen() {
  return <Unbuilt name="TodosScreen" />;
}
