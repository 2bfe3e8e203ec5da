import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import { usePages } from '#/core/pages';
import type { Meeting } from '#/core/records/meetings';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useToast } from '#/ui/toast';
import type { OwnAnswer } from '../answers';
import { useMeetingsApi } from '../api';
import { newer } from '../newer';

/** Each answer of a guest changes the meeting's cards: one load is enough for many answers. */
const NEWS_MS = 1000;

/** The meetings that are planned, the huddles that are live and those that have ended. */
export function useHuddles(focus: string | undefined) {
  const api = useMeetingsApi();
  const planned = useLoaded('planned', api.list);
  // The meeting that a notification was about may be over, or called off.
  const [cancelled, setCancelled] = useState<string>();
  const focused = useLoaded(focus && focus !== cancelled ? focus : null, api.get);
  const live = useLoaded('live', async () =>
    (await api.live()).live.filter(({ status }) => status === 'live'),
  );
  const history = usePages('history', async (_, before) => {
    const { huddles, nextBefore } = await api.history(before);
    return { items: huddles, next: nextBefore };
  });

  const toast = useToast();
  const [reloads, setReloads] = useState(0);
  const parts = [planned, focused, live, history];
  const reload = async () => {
    await Promise.all(parts.map((part) => part.reload()));
    setReloads((count) => count + 1);
  };
  // A toast tells why a reload failed, but not when the phone tries again by itself.
  useOnChange(reloads, () => planned.value && planned.error && toast.fail(planned.error));
  // The person may have planned or joined a huddle on another screen.
  const inFront = useIsFocused();
  useOnChange(inFront, () => inFront && reload());
  // What others plan, answer and hold shows on cards in conversations.
  const hear = useEffectEvent(() => {
    if (inFront) for (const part of parts) part.reloadWithin(NEWS_MS);
  });
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        if ('message' in event && (event.message.scheduledHuddle || event.message.huddle)) hear();
      }),
    [],
  );

  // The list and the meeting of a notification show together, so that no row moves under a finger.
  const comingUp = focused.loading && !focused.value && !focused.error ? undefined : planned.value;
  const listed = focused.value && !comingUp?.some(({ id }) => id === focus) ? [focused.value] : [];
  const isLive = ({ id }: Meeting) => live.value?.some(({ meetingId }) => meetingId === id);
  const all = comingUp && [...listed, ...comingUp];
  return {
    planned: all,
    /** Without the meetings whose huddle is live: those are shown as live huddles. */
    comingUp: all?.filter((meeting) => !isLive(meeting)),
    problem: planned.error,
    live: live.value ?? [],
    history,
    reload,

    async answer({ id }: Meeting, response: OwnAnswer) {
      const answered = await api.answer(id, response);
      planned.change((all) => all.map((one) => (one.id === id ? newer(one, answered) : one)));
      if (id === focus) focused.change((meeting) => newer(meeting, answered));
    },
    async cancel({ id }: Meeting) {
      await api.cancel(id);
      planned.change((meetings) => meetings.filter((meeting) => meeting.id !== id));
      if (id === focus) setCancelled(id);
    },
  };
}
