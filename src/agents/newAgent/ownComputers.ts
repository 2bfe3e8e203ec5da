import type { Gateway } from '#/core/records/workspace';
import type { WorkspaceContext } from '#/core/workspace/context';

export function ownComputers({ state, me }: WorkspaceContext): Gateway[] {
  return [...state.gateways.values()].filter(({ ownerMemberId }) => ownerMemberId === me.id);
}

/** Where a new agent runs unless the person picks another: where it can start at once. */
export function firstComputer(workspace: WorkspaceContext): Gateway | undefined {
  const computers = ownComputers(workspace);
  return computers.find(({ online }) => online) ?? computers[0];
}
