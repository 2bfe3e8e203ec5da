import { useNavigation } from 'expo-router';
import { useState } from 'react';
import type { Member } from '#/core/records/workspace';
import type { ProfileFields } from '#/core/server/api/account';
import { useWorkspaceNow } from '#/core/workspace/context';
import { timeZone } from '#/platform/locale';
import { useBusyForm } from '#/ui/busyForm';
import { goBack } from '#/ui/navigation';
import { useToast } from '#/ui/toast';
import { useChangeMe } from '../changeMe';

type Texts = Required<ProfileFields>;

/** What the person types about themselves. It is theirs until saved: news about them doesn't touch it. */
export function useProfileForm() {
  const workspaceNow = useWorkspaceNow();
  const changeMe = useChangeMe();
  const navigation = useNavigation();
  const toast = useToast();
  const [texts, setTexts] = useState(() => textsOf(workspaceNow().me));
  const { busy, run, problem } = useBusyForm();

  const send = async () => {
    await changeMe({
      name: texts.name.trim(),
      title: texts.title.trim(),
      pronouns: texts.pronouns.trim(),
      about: texts.about.trim(),
      timeZone: texts.timeZone,
    });
    toast.show('Profile saved');
    if (navigation.isFocused()) goBack();
  };

  return {
    texts,
    type: (changes: Partial<Texts>) => setTexts((typed) => ({ ...typed, ...changes })),
    busy,
    problem,
    save: () => run(send, "Couldn't save."),
  };
}

function textsOf(me: Member): Texts {
  return {
    name: me.displayName,
    title: me.title ?? '',
    pronouns: me.pronouns ?? '',
    about: me.about ?? '',
    timeZone: me.timeZone || timeZone(),
  };
}
