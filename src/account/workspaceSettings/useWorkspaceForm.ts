import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { useBusyForm } from '#/ui/busyForm';
import { useForm } from '#/ui/form';
import { useToast } from '#/ui/toast';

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
  const form = useForm('workspace settings', saved, { edits: true });
  const { busy, run, problem } = useBusyForm();

  const texts = form.fields;
  const name = texts.name.trim();
  const purpose = texts.purpose.trim();

  const send = async () => {
    const { api, reload } = workspaceNow();
    await api.updateWorkspace({ name, description: purpose });
    await reload();
    toast.show('Saved');
  };

  return {
    texts,
    form,
    type: form.set,
    complete: name !== '' && (name !== saved.name || purpose !== saved.purpose),
    busy: busy || form.busy,
    problem,
    save: () => run(() => form.send(send), "Couldn't save."),
  };
}
