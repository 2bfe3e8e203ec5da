import { useEffect } from 'react';
import { useLoaded } from '#/core/loaded';
import { onConnected, onWorkspaceEvent } from '#/core/workspace/buses';
import { useMeetingsApi } from '../api';

/** The meeting to change, kept current: its cards in conversations tell of every change. */
export function useEditedMeeting(id: string) {
  const loaded = useLoaded(id, useMeetingsApi().get);
  const { change, reload } = loaded;
  useEffect(() => {
    const stopEvents = onWorkspaceEvent((event) => {
      const card = 'message' in event ? event.message.scheduledHuddle : undefined;
      // An old message may come again with the meeting as it was.
      if (card?.id === id) change((held) => (card.updatedAt > held.updatedAt ? card : held));
    });
    const stopConnections = onConnected(reload);
    return () => {
      stopEvents();
      stopConnections();
    };
  }, [id, change, reload]);
  return loaded;
}
