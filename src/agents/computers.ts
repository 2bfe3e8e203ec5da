import { memoized } from '#/core/memoized';
import type { WorkspaceContext } from '#/core/workspace/context';
import type { WorkspaceState } from '#/core/workspace/state';

/** How many computers the workspace has and how many of them are online, with those that are the person's own. */
export function computersOf({ state, me }: WorkspaceContext) {
  return summary(state.gateways, me.id);
}

/** A workspace may have thousands of computers: they are counted only when one of them has changed. */
const summary = memoized((gateways: WorkspaceState['gateways'], meId: string) => {
  const computers = [...gateways.values()];
  return {
    all: computers.length,
    online: computers.filter(({ online }) => online).length,
    own: computers.filter(({ ownerMemberId }) => ownerMemberId === meId),
  };
});
