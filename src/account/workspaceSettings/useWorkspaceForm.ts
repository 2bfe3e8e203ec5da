import { useState } from 'react';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { useBusyForm } from '#/ui/busyForm';
import { useToast } from '#/ui/toast';

interface Texts {
  name: string;
  purpose: string;
}

/**
 * What an owner types about the workspace is theirs from the first letter on. What they leave alone follows the
 * workspace, so that saving never takes back what another owner changed meanwhile.
 */
export function useWorkspaceForm() {
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const saved = useWorkspaceValue(({ state: { workspace } }) => ({
    name: workspace.name,
    purpose: workspace.description ?? '',
  }));
  const [typed, setTyped] = useState<Partial<Texts>>({});
  const { busy, run, problem } = useBusyForm();

  const texts = { ...saved, ...typed };
  const name = texts.name.trim();
  const purpose = texts.purpose.trim();

  const send = async () => {
    const { api, reload } = workspaceNow();
    await api.updateWorkspace({ name, description: purpose });
    await reload();
    // What is saved follows the workspace again. What was typed meanwhile stays.
    setTyped((now) => (now === typed ? {} : now));
    toast.show('Saved');
  };

  return {
    texts,
    type: (changes: Partial<Texts>) => setTyped((before) => ({ ...before, ...changes })),
    complete: name !== '' && (name !== saved.name || purpose !== saved.purpose),
    busy,
    problem,
    save: () => run(send, "Couldn't save."),
  };
}
