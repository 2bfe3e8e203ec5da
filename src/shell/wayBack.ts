import { useEffect } from 'react';
import { type Account, samePerson } from '#/core/session/accounts';
import { useSession } from '#/core/session/context';

interface Place extends Pick<Account, 'server' | 'userId'> {
  /** Null leaves the choice to the server. */
  workspaceId: string | null;
}

/** The workspace that was open last, while the app runs. */
let opened: Place | undefined;

export function useNoteOpened({ server, userId }: Account, workspaceId: string): void {
  useEffect(() => {
    opened = { server, userId, workspaceId };
  }, [server, userId, workspaceId]);
}

/**
 * Leads a person who can't enter this workspace back to the one before, or to another server that they are
 * signed in to. Absent when there is neither.
 */
export function useWayBack(): (() => void) | undefined {
  const { accounts, api, me, switchWorkspace } = useSession();
  const places: Place[] = accounts.map(({ server, userId }) => ({ server, userId, workspaceId: null }));
  // Somebody else may have signed in to that server since.
  const before = places.flatMap((place) => (opened && samePerson(place, opened) ? opened : []));
  // If the person's record says that they have no workspace here, the one before is gone too.
  const place = [...before, ...places].find(
    ({ server, workspaceId }) =>
      server !== api.server || (!me && workspaceId !== null && workspaceId !== api.workspaceId),
  );
  return place && (() => switchWorkspace(place.server, place.workspaceId));
}
