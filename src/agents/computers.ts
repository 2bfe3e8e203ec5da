import { memoized } from '#/core/memoized';
import type { WorkspaceContext } from '#/core/workspace/context';
import type { WorkspaceState } from '#/core/workspace/state';

/** How many computers the workspace has and how many of them are online, with those that are the person's own. */
export function computersOf({ state, me }: WorkspaceContext) {
  return summary(state.gateways, me.id);
}

/** Thousands of people have as many computers: these are gone through only when one of them changes. */
const summary = memoized((gateways: WorkspaceState['gateways'], meId: string) => {
  const computers = [...gateways.values()];
  return {
    all: computers.length,
    online: computers.filter(({ online }) => online).length,
    own: computers.filter(({ ownerMemberId }) => ownerMemberId === meId),
  };
});
