import { useWorkspaceNow } from '#/core/workspace/context';
import { draftScope } from '#/core/written/draftScope';
import { writtenAt } from '#/core/written/written';
import { Button } from '#/ui/controls/button';
import { useSubmit } from '#/ui/form';
import { useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import type { Bringing } from './useBringing';

/** Brings in the chosen agent, and closes the sheet around it. */
export function BringButton(bringing: Bringing) {
  const { conversation, selected, form, initialBrief, onJoined, setJoiningId } = bringing;
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const { close } = useSheet();
  const { busy, run } = useSubmit(form);

  const bring = async () => {
    if (!selected) return;
    setJoiningId(selected.id);
    const { api, me, upsertConversation } = workspaceNow();
    const { id, kind, agents: inside = [] } = conversation;
    const { scope, brief } = form.fields;
    const task = onJoined ? '' : brief.trim();
    const invitation = { agentId: selected.id, scope, ...(task && { brief: task }) };
    const [bringIn, sendAway] =
      kind === 'room'
        ? [api.bringAgentToRoom, api.removeAgentFromRoom]
        : [api.bringAgent, api.removeAgentFromDm];
    const done = `${selected.displayName} joined${task && ' and is on it'}`;
    // After a lost answer we look for the agent first: brought in a second time, it would get its task twice.
    const joined = form.once({
      known: inside.map(({ memberId }) => ({ id: memberId })),
      look: async () => {
        const now = (await api.conversations()).find((one) => one.id === id);
        const isInside = now?.agents?.some(
          ({ memberId, addedBy }) => memberId === selected.id && addedBy === me.id,
        );
        return now && isInside ? [{ id: selected.id, conversation: now }] : [];
      },
      make: async () => ({ conversation: await bringIn(id, invitation) }),
      named: selected.id,
      // To see more or less than before, an agent has to leave and join again.
      correct: async () => {
        await sendAway(id, selected.id);
        return undefined;
      },
    });
    await upsertConversation(joined.then((answer) => answer.conversation));
    // If the task came from a message, its text is still in the box: sent too, it would ask the agent twice.
    if (task) writtenAt(draftScope(workspaceNow(), id)).draft.finish(initialBrief);
    onJoined?.();
    close(() => toast.show(done));
  };

  return (
    <Button
      variant="agent"
      size="lg"
      full
      icon="agent"
      busy={busy}
      disabled={!selected}
      onPress={() => run(bring)}
    >
      Bring in {selected?.displayName ?? 'agent'}
    </Button>
  );
}
