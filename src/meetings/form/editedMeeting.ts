import { useEffect } from 'react';
import { useLoaded } from '#/core/loaded';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useComingBack } from '#/core/workspace/comingBack';
import { useMeetingsApi } from '../api';

/** The meeting to change, kept current: its cards in conversations tell of every change. */
export function useEditedMeeting(id: string) {
  const loaded = useLoaded(id, useMeetingsApi().get);
  const { change, reload } = loaded;
  useComingBack(reload);
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        const card = 'message' in event ? event.message.scheduledHuddle : undefined;
        // An old message may come again with the meeting as it was.
        if (card?.id === id) change((held) => (card.updatedAt > held.updatedAt ? card : held));
      }),
    [id, change],
  );
  return loaded;
}
