import { useState } from 'react';
import type { Meeting, MeetingBody } from '#/core/records/meetings';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { useLeaveWhen } from '#/ui/leaveWhen';
import { useToast } from '#/ui/toast';
import { useMeetingsApi } from '../api';
import { isMoved, seriesOf } from './plan';
import { invitedIds, type MeetingForm } from './useMeetingForm';

/** Plans or changes the meeting and leaves. After a failure everything stays as it was filled in. */
export function useSave(form: MeetingForm) {
  const api = useMeetingsApi();
  const toast = useToast();
  const { busy, run } = useBusy();
  const [saved, setSaved] = useState(false);
  const { kept, meeting, roomId, plan, schedule, title, before, invited, notify, tellsOthers } = form;
  const meId = useWorkspaceValue(({ me }) => me.id);
  useLeaveWhen(saved);

  const create = (body: MeetingBody) =>
    // A second try would plan the meeting twice, and tell everybody twice.
    kept.once({
      known: [],
      look: async () => (await api.list()).filter((one) => one.hostId === meId && isSame(one, body, invited)),
      make: () => api.create({ ...body, ...(roomId && { roomId }), invite: { memberIds: invited } }),
    });

  const update = async (id: string, body: MeetingBody) => {
    const added = invited.filter((person) => !before.includes(person));
    let changed = await api.update(id, body);
    if (added.length > 0) changed = await api.invite(id, added);
    for (const person of before) {
      if (!invited.includes(person)) changed = await api.uninvite(id, person);
    }
    return changed;
  };

  const save = async () => {
    const { remindMinutes, note: description } = plan;
    const body = { title, description, ...schedule, remindMinutes, notify };
    const { title: name } = await (meeting ? update(meeting.id, body) : create(body));
    setSaved(true);
    const told = notify && tellsOthers ? ' Everyone invited has been told.' : '';
    toast.show(`${meeting ? `Saved ${name}.` : `${name} is scheduled.`}${told}`);
  };

  const send = async () => {
    // The server may have moved the meeting though its answer got lost. A second try then sees no move, and
    // has to tell the guests all the same. A save that tells nobody leaves the choice open.
    if (notify) form.setNotify(true);
    // Name, days and end as the server will return them: if its answer gets lost, they must not look like
    // somebody else's change.
    if (meeting) kept.set({ title, ...seriesOf(schedule) });
    try {
      await kept.send(save, () => true);
    } catch (error) {
      if (meeting) kept.set({ title: plan.title, repeat: plan.repeat, end: plan.end });
      throw error;
    }
  };

  return { busy: busy || saved, save: () => run(send) };
}

function isSame(meeting: Meeting, sent: MeetingBody, invited: readonly string[]): boolean {
  const { title, description, hostId } = meeting;
  const guests = (ids: readonly string[]) => [...ids.filter((id) => id !== hostId)].sort().join();
  return (
    title === sent.title &&
    description.trim() === sent.description.trim() &&
    !isMoved(sent, meeting) &&
    guests(invitedIds(meeting)) === guests(invited)
  );
}
