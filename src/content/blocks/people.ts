import type { WorkspaceContext } from '#/core/workspace/context';

/** What a member is called in a block. `you` replaces the name of the person at the phone. */
export function memberName({ member, me }: WorkspaceContext, id: string, you?: string): string {
  if (you && id === me.id) return you;
  return member(id)?.displayName || 'Someone';
}
