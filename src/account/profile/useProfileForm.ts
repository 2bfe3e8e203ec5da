/*
 * Keeps the draft of the profile and sends it. The own member becomes a set of plain strings,
 * which the form starts from. Saving trims what was typed and sends all five fields, changed or
 * not.
 */
import type { Member } from '#/core/records/workspace';
import type { ProfileFields } from '#/core/server/api/account';
import { useWorkspaceValue } from '#/core/workspace/context';
import { timeZone } from '#/platform/locale';
import { useBusyForm } from '#/ui/busyForm';
import { useForm } from '#/ui/form';
import { useLeave } from '#/ui/navigation';
import { useToast } from '#/ui/toast';
import { useChangeMe } from '../changeMe';

type Texts = Required<ProfileFields>;

/** What the person types about themselves. It is theirs until saved: news about them touches only the rest. */
export function useProfileForm() {
  const changeMe = useChangeMe();
  const leave = useLeave();
  const toast = useToast();
  const saved = useWorkspaceValue(({ me }) => textsOf(me));
  const form = useForm<Texts>('profile', saved, { edits: true });
  const texts = form.fields;
  const { busy, run, problem } = useBusyForm();

  // The order matters: if `changeMe` throws, neither the toast nor the leaving is reached, and the
  // person stays with what they typed.
  const send = async () => {
    await changeMe({
      name: texts.name.trim(),
      title: texts.title.trim(),
      pronouns: texts.pronouns.trim(),
      about: texts.about.trim(),
      timeZone: texts.timeZone,
    } satisfies Texts);
    toast.show('Profile saved');
    leave();
  };

  return {
    texts,
    form,
    type: form.set,
    busy: busy || form.busy,
    problem,
    save: () => run(() => form.send(send), "Couldn't save."),
  };
}

/**
 * Missing texts become '', as inputs need strings. An empty time zone also falls back to the
 * phone's, hence `||`.
 */
function textsOf(me: Member): Texts {
  return {
    name: me.displayName,
    title: me.title ?? '',
    pronouns: me.pronouns ?? '',
    about: me.about ?? '',
    timeZone: me.timeZone || timeZone(),
  };
}
