import { Unbuilt } from '#/ui/unbuilt';

export function YouScreen() {
  return <Unbuilt name="YouScreen" />;
}
