import { useState } from 'react';
import type { Meeting, MeetingBody } from '#/core/records/meetings';
import { useBusy } from '#/ui/busy';
import { useToast } from '#/ui/toast';
import { useMeetingsApi } from '../api';
import { useLeaving } from './leaving';
import { invitedIds, type MeetingForm } from './useMeetingForm';

/** Plans or changes the meeting and leaves. After a failure everything stays as it was filled in. */
export function useSave(form: MeetingForm) {
  const api = useMeetingsApi();
  const toast = useToast();
  const { busy, run } = useBusy();
  const [saved, setSaved] = useState(false);
  const { meeting, roomId, plan, schedule, title, invited, notify, tellsOthers } = form;
  useLeaving(saved);

  const create = (body: MeetingBody) =>
    api.create({ ...body, ...(roomId && { roomId }), invite: { memberIds: invited } });

  const update = async (before: Meeting, body: MeetingBody) => {
    const { id } = before;
    const known = invitedIds(before);
    const added = invited.filter((person) => !known.includes(person));
    let changed = await api.update(id, body);
    if (added.length > 0) changed = await api.invite(id, added);
    for (const person of known) {
      if (!invited.includes(person)) changed = await api.uninvite(id, person);
    }
    return changed;
  };

  const save = async () => {
    const { remindMinutes, note: description } = plan;
    const body = { title, description, ...schedule, remindMinutes, notify };
    // Once the new time is known it is no change any more, and a second try would not tell of it. What isn't worth
    // telling yet may still become so.
    if (notify) form.setNotify(true);
    const { title: name } = await (meeting ? update(meeting, body) : create(body));
    setSaved(true);
    const told = notify && tellsOthers ? ' Everyone invited has been told.' : '';
    toast.show(`${meeting ? `Saved ${name}.` : `${name} is scheduled.`}${told}`);
  };

  return { busy: busy || saved, save: () => run(save) };
}
