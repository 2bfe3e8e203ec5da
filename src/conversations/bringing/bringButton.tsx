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
    // Brought in a second time, it would be given its task twice.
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
      // An agent that is inside goes on seeing what it saw first.
      correct: async () => {
        await sendAway(id, selected.id);
        return undefined;
      },
    });
    await upsertConversation(joined.then((answer) => answer.conversation));
    // The message that it was begun for is still in the box: sent too, it would ask twice.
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
