import { RunTicket } from '#/content/runs/runTicket';
import { RunWish } from '#/content/runs/wish';
import { asRun } from '#/core/records/check';
import type { TodoAgent } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { useDecideRun } from '../../rows/decide';
import { useTask } from '../taskContext';
import { ButtonRow } from './buttonRow';

/** What the agent is doing for the task right now, and whether it may. */
export function AgentRun({ agent }: { agent: TodoAgent }) {
  const { detail, access, ops } = useTask();
  const { busy, decide } = useDecideRun();
  const followed = detail?.runs[0] ?? agent.run;
  const { run, asked, owns } = useWorkspaceValue(({ state, member, me }) => ({
    run: state.runs.get(followed?.id ?? '') ?? followed,
    asked: state.approvals.some((approval) => approval.run.id === followed?.id),
    owns: member(agent.memberId)?.agent?.ownerMemberId === me.id,
  }));
  if (!run) return null;
  // The ticket has the same buttons for the agent's owner: it waits until what they pressed below is done.
  const deciding = busy && owns && run.status === 'approval';
  // Before the details have come, the task itself may tell too little of its run.
  const ticket = access.canEdit && run.status !== 'succeeded' && !deciding && asRun(run);
  // For the agent's owner, the ticket above has these buttons already.
  const decides = run.status === 'approval' && asked && !(ticket && owns);
  return (
    <>
      {ticket && <RunTicket key={run.id} run={ticket} />}
      {decides && (
        <RunWish runId={run.id}>
          <ButtonRow>
            <Button
              size="sm"
              variant="agent"
              icon="check"
              disabled={busy}
              onPress={() => decide(run.id, true, ops.refresh)}
            >
              Approve
            </Button>
            <Button
              size="sm"
              variant="ghost"
              disabled={busy}
              onPress={() => decide(run.id, false, ops.refresh)}
            >
              Decline
            </Button>
          </ButtonRow>
        </RunWish>
      )}
    </>
  );
}
