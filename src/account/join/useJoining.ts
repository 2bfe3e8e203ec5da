import { router, useNavigation } from 'expo-router';
import { useState } from 'react';
import type { Me } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import { useSession } from '#/core/session/context';
import { useBusyForm } from '#/ui/busyForm';
import { useToast } from '#/ui/toast';
import { useCreateWorkspace } from './useCreateWorkspace';

/** Goes into another workspace of the active account's server, by its code or by making it. */
export function useJoining() {
  const { api, refreshDirectory, switchWorkspace } = useSession();
  const navigation = useNavigation();
  const toast = useToast();
  const { busy, run, problem, forgive } = useBusyForm();
  const createWorkspace = useCreateWorkspace();
  const [leaving, setLeaving] = useState(false);

  const enter = (ask: (api: Api) => Promise<Me>, welcome: (name: string) => string) =>
    run(async () => {
      const { workspace } = await ask(api);
      if (!workspace) throw new Error();
      refreshDirectory().catch(() => {});
      toast.show(welcome(workspace.name));
      // Who went back meanwhile stays where they are: the list of workspaces leads there.
      if (!navigation.isFocused()) return;
      setLeaving(true);
      switchWorkspace(api.server, workspace.id);
      // Home may lie below: it isn't opened over itself.
      router.dismissTo('/home');
    });

  return {
    busy: busy || leaving,
    problem,
    forgive,
    join: (code: string) =>
      enter(
        (api) => api.joinWorkspace(code.trim().toUpperCase()),
        (name) => `Joined ${name}`,
      ),
    create: (name: string) =>
      enter(
        () => createWorkspace(name.trim()),
        (made) => `${made} created`,
      ),
  };
}
