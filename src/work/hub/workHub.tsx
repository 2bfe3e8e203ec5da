import { Unbuilt } from '#/ui/unbuilt';
import type { Scope } from '../rules/scope';

/** `start` is the scope to open; without it the one that was last shown. */
export function WorkHub(_: { start?: Scope | null }) {
  return <Unbuilt name="WorkHub" />;
}
