import type { WorkspaceApp } from '#/core/records/integrations';
import { waitsForYou } from './apps';

/** Those that a search keeps: what waits for the member first, then what is pinned, each the newest first. */
export function shownApps(apps: readonly WorkspaceApp[], search: string): WorkspaceApp[] {
  const wanted = search.trim().toLowerCase();
  return apps
    .filter(({ name, description }) => `${name} ${description}`.toLowerCase().includes(wanted))
    .sort(
      (a, b) =>
        Number(waitsForYou(b)) - Number(waitsForYou(a)) ||
        Number(b.pinned) - Number(a.pinned) ||
        Date.parse(b.updatedAt) - Date.parse(a.updatedAt),
    );
}
