import type { WorkspaceApp } from '#/core/records/integrations';

/** What people see of an app: a version, or only the draft. */
export function releaseLabel({ live, draftChanged }: Pick<WorkspaceApp, 'live' | 'draftChanged'>): string {
  if (!live) return 'Draft';
  return `v${live.number}${draftChanged ? ' · draft changed' : ''}`;
}
