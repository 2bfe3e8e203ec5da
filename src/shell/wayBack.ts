import { useEffect } from 'react';
import { useSession } from '#/core/session/context';

interface Place {
  server: string;
  /** Null leaves the choice to the server. */
  workspaceId: string | null;
}

/** The workspace that was open last, while the app runs. */
let opened: Place | null = null;

export function useNoteOpened(server: string, workspaceId: string): void {
  useEffect(() => {
    opened = { server, workspaceId };
  }, [server, workspaceId]);
}

/**
 * For whoever stands before a workspace that can't be entered: leads to the one before, or to another server that
 * they are signed in to. Absent when there is neither.
 */
export function useWayBack(): (() => void) | undefined {
  const { accounts, api, me, switchWorkspace } = useSession();
  const places: Place[] = accounts.map(({ server }) => ({ server, workspaceId: null }));
  const before = opened && accounts.some(({ server }) => server === opened?.server) ? [opened] : [];
  // Whoever is known to have no workspace here hasn't the one before either.
  const place = [...before, ...places].find(
    ({ server, workspaceId }) =>
      server !== api.server || (!me && workspaceId !== null && workspaceId !== api.workspaceId),
  );
  return place && (() => switchWorkspace(place.server, place.workspaceId));
}
