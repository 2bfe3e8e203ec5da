import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { Agent } from './draft';

/** The first name of the agent's owner, "its owner" for one who left, and null when that is the viewer. */
export function useOwnerName({ agent: { ownerMemberId } }: Agent): string | null {
  return useWorkspaceValue(({ me, member }) => {
    if (ownerMemberId === me.id) return null;
    const owner = member(ownerMemberId);
    return owner ? firstName(owner.displayName) : 'its owner';
  });
}
