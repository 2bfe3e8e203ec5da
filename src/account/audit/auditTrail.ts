import { useState } from 'react';
import { useLoaded } from '#/core/loaded';
import { useWorkspaceValue } from '#/core/workspace/context';

const PAGE = 50;

/** Who did what, newest first. Loading it again shows the newest page alone. */
export function useAuditTrail() {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const page = async (before?: string) => {
    const { events } = await api.audit({ before, limit: PAGE });
    return { events, more: events.length === PAGE };
  };
  // With older entries loaded, a renewed list would throw the person back to its top.
  const [older, setOlder] = useState(false);
  const { value: trail, error, reload, extend } = useLoaded('trail', () => page(), { fixed: older });
  return {
    entries: trail?.events,
    more: trail?.more ?? false,
    error,
    reload() {
      setOlder(false);
      return reload();
    },
    /** Adds the next page. Fails as the call does. */
    loadOlder() {
      setOlder(true);
      return extend(async ({ events }) => {
        const next = await page(events.at(-1)?.at);
        return (now) => ({ events: [...now.events, ...next.events], more: next.more });
      });
    },
  };
}
