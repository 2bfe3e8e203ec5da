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

/** Everybody who answers changes the meeting's cards: one load makes up for many of them. */
const NEWS_MS = 1000;

/** The meetings that are planned, the huddles that are live and those that have ended. */
export function useHuddles(focus: string | undefined) {
  const api = useMeetingsApi();
  const planned = useLoaded(focus ?? '', (id) => meetingsWith(id, api), { keep: true });
  const live = useLoaded('live', async () =>
    (await api.live()).live.filter(({ status }) => status === 'live'),
  );
  const history = usePages('history', async (_, before) => {
    const { huddles, nextBefore } = await api.history(before);
    return { items: huddles, next: nextBefore };
  });

  const toast = useToast();
  const [reloads, setReloads] = useState(0);
  const reload = async () => {
    await Promise.all([planned.reload(), live.reload(), history.reload()]);
    setReloads((count) => count + 1);
  };
  // Each time that somebody asked, though not when it is tried again by itself.
  useOnChange(reloads, () => planned.value && planned.error && toast.fail(planned.error));
  // What was planned or joined on another screen.
  const focused = useIsFocused();
  useOnChange(focused, () => focused && reload());
  // What others plan, answer and hold shows on cards in conversations.
  const hear = useEffectEvent(() => {
    if (focused) for (const part of [planned, live, history]) part.reloadWithin(NEWS_MS);
  });
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        if ('message' in event && (event.message.scheduledHuddle || event.message.huddle)) hear();
      }),
    [],
  );

  const isLive = ({ id }: Meeting) => live.value?.some(({ meetingId }) => meetingId === id);
  return {
    /** Those with a live huddle are shown as that. */
    comingUp: planned.value?.filter((meeting) => !isLive(meeting)),
    problem: planned.error,
    live: live.value ?? [],
    history,
    reload,

    async answer({ id }: Meeting, response: OwnAnswer) {
      const answered = await api.answer(id, response);
      planned.change((all) => all.map((one) => (one.id === id ? newer(one, answered) : one)));
    },
    async cancel({ id }: Meeting) {
      await api.cancel(id);
      planned.change((meetings) => meetings.filter((meeting) => meeting.id !== id));
    },
  };
}

/** What is coming up, and before it the meeting that a notification was about, which may be over. */
async function meetingsWith(focus: string, api: ReturnType<typeof useMeetingsApi>): Promise<Meeting[]> {
  const meetings = await api.list();
  if (!focus || meetings.some(({ id }) => id === focus)) return meetings;
  const focused = await api.get(focus).catch(() => undefined);
  return focused ? [focused, ...meetings] : meetings;
}
