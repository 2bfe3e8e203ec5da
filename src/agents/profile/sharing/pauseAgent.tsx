/*
 * Lets a viewer pause an agent and resume it with one switch. The switch keeps no state of its
 * own: it reads `pausedAt` from the agent's record, so it moves when a new record comes in.
 */
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { useToast } from '#/ui/toast';
import type { Agent } from '../draft';
import { Group, SwitchRow } from '../sectionKit';

/** Holds back what the agent is asked. The switch turns when the workspace tells that it is so. */
export function PauseAgent({ agent: { id, displayName, agent } }: { agent: Agent }) {
  const toast = useToast();
  const today = useToday();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const { busy, run } = useBusy();
  const { pausedAt } = agent;
  // The toast waits for the call, so a failed one announces nothing. The switch is disabled
  // meanwhile through `busy`, which keeps a second tap from sending the opposite request.
  const pause = async (paused: boolean) => {
    await api.pauseAgent(id, paused);
    toast.show(paused ? `${displayName} is paused. Requests wait.` : `${displayName} carries on`);
  };
  return (
    <Group title="Pause">
      <SwitchRow
        label={pausedAt ? 'Paused' : 'Pause it'}
        detail={
          pausedAt
            ? `Since ${formatDay(pausedAt, today)}. New and queued requests wait; nothing is lost.`
            : 'Requests wait until you resume it. Whatever is already running finishes.'
        }
        checked={Boolean(pausedAt)}
        disabled={busy}
        onChange={(paused) => run(() => pause(paused))}
      />
    </Group>
  );
}
