/*
 * Tells whether the person may stop a run, and draws the button that cancels it. The button
 * doesn't check that permission itself, so whoever draws it has to ask `useMayStop` first.
 */
import type { Run } from '#/core/records/runs';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { IconName } from '#/ui/icon';
import { CallButton } from './pieces';

/** Whether the person may stop a run: it is theirs, or its agent is. */
export function useMayStop({ requestedBy, agentMemberId }: Run): boolean {
  // If the agent is no longer a member, the second test gives false and only the person who asked
  // for the run may stop it.
  return useWorkspaceValue(
    ({ me, member }) => requestedBy === me.id || member(agentMemberId)?.agent?.ownerMemberId === me.id,
  );
}

interface StopButtonProps {
  run: Run;
  label: string;
  icon?: IconName;
}

export function StopButton({ run, label, icon = 'x' }: StopButtonProps) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  return (
    <CallButton variant="ghost" icon={icon} call={() => api.cancelRun(run.id)}>
      {label}
    </CallButton>
  );
}
