import { Unbuilt } from '#/ui/unbuilt';

export function Start() {
  return <Unbuilt name="Start" />;
}
