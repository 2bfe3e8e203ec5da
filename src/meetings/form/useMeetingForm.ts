import { useState } from 'react';
import { conversationName, findConversation } from '#/conversations/lookup';
import type { Meeting } from '#/core/records/meetings';
import { firstName } from '#/core/text/format';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useTeamKnown } from '#/core/workspace/onceKnown';
import { timeZone } from '#/platform/locale';
import { useForm } from '#/ui/form';
import { asLocal, nextSlot } from '../times/wallTime';
import { isMoved, newPlan, type Plan, planOf, scheduleOf } from './plan';
import { useRanking } from './who/ranking';

export type MeetingForm = ReturnType<typeof useMeetingForm>;

interface Fields extends Omit<Plan, 'when'> {
  /** Null until the person picks a time. Until then the form follows the clock. */
  when: Plan['when'] | null;
  /** Who was invited or taken out, the last one last. */
  picked: readonly (readonly [id: string, invited: boolean])[];
  notify: boolean | null;
}

/**
 * What both steps of the form know. Fields that the person leaves alone follow the meeting when somebody else
 * changes it.
 */
export function useMeetingForm(meeting: Meeting | undefined, roomId: string | undefined) {
  const now = useNow();
  const place = useWorkspaceValue((workspace) => {
    const conversation = findConversation(workspace, roomId ?? '');
    return conversation && { conversation, name: conversationName(workspace, conversation) };
  });
  const begin = () => {
    const zone = timeZone();
    const title = place?.conversation.kind === 'room' ? `Huddle in ${place.name}` : '';
    return newPlan(title, { start: nextSlot(asLocal(now, zone), 30), zone });
  };
  const [fresh, setFresh] = useState(begin);
  const kept = useForm<Fields>(
    `meeting:${meeting?.id ?? `new:${roomId}`}`,
    { ...(meeting ? planOf(meeting) : { ...fresh, when: null }), picked: [], notify: null },
    { edits: meeting !== undefined },
  );
  const { when, notify } = kept.fields;
  const plan: Plan = { ...kept.fields, when: when ?? fresh.when };
  const schedule = scheduleOf(plan, now, meeting);
  // A new meeting can't begin in the past. A series that began long ago may still be changed.
  const passed = !meeting && Date.parse(schedule.startsAt) < now.getTime();
  // The screen may stay open over a night.
  if (passed && !when) {
    const next = begin();
    // In the hour that comes twice when the clocks go back, the next slot may read as the one before.
    if (JSON.stringify(next.when) !== JSON.stringify(fresh.when)) setFresh(next);
  }

  const picked = new Map(kept.fields.picked);
  const before = useThoseHere(invitedIds(meeting));
  const invited = useThoseHere([
    ...before.filter((id) => !picked.has(id)),
    ...[...picked.keys()].filter((id) => picked.get(id)),
  ]);
  const title = useWorkspaceValue(
    ({ displayName }) => plan.title.trim() || titleFor(invited.map((id) => firstName(displayName(id)))),
  );

  const tellsOthers = useWorkspaceValue(({ me }) =>
    meeting ? before.some((id) => id !== me.id) : invited.length > 0,
  );

  const [timesOpen, setTimesOpen] = useState(false);
  const [search, setSearch] = useState('');
  const ranking = useRanking();

  return {
    kept,
    meeting,
    roomId,
    place,
    now,
    plan,
    choose: (part: Partial<Plan>) => kept.set(part),
    schedule,
    passed,
    /** The meeting's name, or one made of the guests' names. */
    title,

    /** Whom the meeting invites so far. */
    before,
    invited,
    invite: (id: string) =>
      kept.set(({ picked: last }) => {
        const inside = new Map(last).get(id) ?? before.includes(id);
        // A person who is invited again stands at the end.
        return { picked: [...last.filter(([other]) => other !== id), [id, !inside]] };
      }),
    needsPeople: !roomId && invited.length === 0,

    /** Whether anybody but this person is invited. */
    tellsOthers,
    /** Until the person chooses, guests hear of a new meeting and of one that moves. */
    notify: notify ?? (!meeting || isMoved(schedule, meeting)),
    setNotify: (on: boolean) => kept.set({ notify: on }),

    timesOpen,
    openTimes: () => setTimesOpen(true),
    search,
    setSearch,
    ranking,
  };
}

/** Whoever has left the team can't be invited, and nobody is left out before the team is known. */
function useThoseHere(ids: string[]): string[] {
  const known = useTeamKnown();
  return useWorkspaceValue(({ member }) => ids.filter((id) => !known || member(id)));
}

/** Guests by e-mail are invited elsewhere. */
export function invitedIds(meeting: Meeting | undefined): string[] {
  return meeting?.invitees.flatMap(({ memberId }) => memberId ?? []) ?? [];
}

function titleFor(names: string[]): string {
  if (names.length === 0) return 'Huddle';
  return `Huddle with ${names.slice(0, 2).join(' and ')}${names.length > 2 ? ' and others' : ''}`;
}
