import type { AgentInfo, ShareMode, SharePermission } from '#/core/records/agents';
import type { AgentSharing } from '#/core/server/api/agents';

/** Who may use an agent, as the controls show it. */
export interface SharingChoices {
  mode: ShareMode;
  /** The permission of each person, by member id. Other modes ignore this list but keep it. */
  shares: ReadonlyMap<string, SharePermission>;
  /** What becomes of a request by somebody else. */
  approval: 'auto' | 'ask';
}

export function savedSharing({ shareMode, shares = [], requireApproval }: AgentInfo): SharingChoices {
  return {
    mode: shareMode,
    shares: new Map(shares.map(({ memberId, permission }) => [memberId, permission])),
    approval: requireApproval ? 'ask' : 'auto',
  };
}

export function sharingBody({ mode, shares, approval }: SharingChoices): AgentSharing {
  return {
    mode,
    people: mode === 'people' ? peopleOf(shares) : [],
    requireApproval: mode !== 'private' && approval === 'ask',
  };
}

/** Counts only what the chosen mode makes use of. */
export function changeCount(chosen: SharingChoices, saved: SharingChoices): number {
  const { mode } = chosen;
  const changes = [
    mode !== saved.mode,
    mode === 'people' && listed(chosen.shares) !== listed(saved.shares),
    mode !== 'private' && chosen.approval !== saved.approval,
  ];
  return changes.filter(Boolean).length;
}

function peopleOf(shares: SharingChoices['shares']): AgentSharing['people'] {
  return [...shares].map(([memberId, permission]) => ({ memberId, permission }));
}

function listed(shares: SharingChoices['shares']): string {
  return JSON.stringify([...shares].sort(([a], [b]) => (a < b ? -1 : 1)));
}
