import { useEffect } from 'react';
import { useLoaded } from '#/core/loaded';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useMeetingsApi } from '../api';
import { newer } from '../newer';

/** The meeting to change, kept current: its cards in conversations tell of every change. */
export function useEditedMeeting(id: string) {
  const loaded = useLoaded(id, useMeetingsApi().get);
  const { change } = loaded;
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        const card = 'message' in event ? event.message.scheduledHuddle : undefined;
        if (card?.id === id) change((held) => newer(held, card));
      }),
    [id, change],
  );
  return loaded;
}
