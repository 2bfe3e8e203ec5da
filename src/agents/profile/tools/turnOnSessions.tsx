import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { useToast } from '#/ui/toast';
import type { Agent } from '../draft';

/** Lets the agent look after its owner's coding sessions, at once: that is a setting of its abilities. */
export function TurnOnSessions({ agent: { id, displayName } }: { agent: Agent }) {
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const { busy, run } = useBusy();
  const turnOn = async () => {
    const { api, upsertMember } = workspaceNow();
    await upsertMember(api.updateAgent(id, { sessionAccess: true }));
    toast.show(`${displayName} can now check on your sessions`);
  };
  return (
    <Button size="sm" variant="secondary" busy={busy} onPress={() => run(turnOn)}>
      Turn on
    </Button>
  );
}
