import { Unbuilt } from '#/ui/unbuilt';

export function ViewerRoute() {
  return <Unbuilt name="ViewerRoute" />;
}
