import type { ReactNode } from 'react';
import { Subject } from '#/content/runs/permissionAsk';
import { CallButton } from '#/content/runs/pieces';
import { runWish, stepWish } from '#/content/runs/wish';
import type { Approval, PermissionRequest, Run } from '#/core/records/runs';
import { firstName, lowerFirst } from '#/core/text/format';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Strong } from '#/ui/controls/text';
import { useGrowth } from '#/ui/growth';
import type { IconName } from '#/ui/icon';
import { useToast } from '#/ui/toast';
import { openRun } from '../agentWork/openRun';
import { NeedCard } from './needCard';

interface RequestProps<Request> {
  request: Request;
  /** As wide as the screen, in place of a card in a row of cards. */
  wide?: boolean;
}

/** A run that waits until the agent's owner lets it start. */
export function ApprovalCard({ request: { run, where, text }, wide }: RequestProps<Approval>) {
  const { api, approveRun, loadApprovals, agent, requester } = useWorkspaceValue(
    ({ api, approveRun, loadApprovals, member, displayName }) => ({
      api,
      approveRun,
      loadApprovals,
      agent: member(run.agentMemberId),
      requester: firstName(displayName(run.requestedBy)),
    }),
  );
  const { words, subject } = runWish(text, agent?.handle);
  return (
    <DecisionCard
      icon="hand"
      kicker={`Approval · ${where}`}
      run={run}
      wide={wide}
      no={{ label: 'Decline', call: () => api.declineRun(run.id), done: `Declined. ${requester} was told` }}
      yes={{
        label: 'Approve',
        call: () => approveRun(run.id, text),
        done: `Approved. ${agent?.displayName ?? 'The agent'} will start`,
      }}
      reload={loadApprovals}
      subject={subject && <Subject request text={subject} />}
    >
      <Strong>{requester}</Strong> wants <Strong>{agent?.displayName ?? 'your agent'}</Strong> to {words}
    </DecisionCard>
  );
}

/** An agent that asks to be allowed one thing. */
export function PermissionCard({ request, wide }: RequestProps<PermissionRequest>) {
  const { id, where } = request;
  const { words, subject } = stepWish(request);
  const { api, loadPermissions, agent, run } = useWorkspaceValue(
    ({ api, loadPermissions, member, state }) => ({
      api,
      loadPermissions,
      agent: member(request.agentMemberId)?.displayName,
      run: state.runs.get(request.runId),
    }),
  );
  return (
    <DecisionCard
      icon="shield-alert"
      kicker={where ? `Needs your OK · ${where}` : 'Needs your OK'}
      run={run}
      wide={wide}
      no={{ label: 'Deny', call: () => api.decidePermission(id, 'deny'), done: 'Denied' }}
      yes={{
        label: 'Allow',
        call: () => api.decidePermission(id, 'allow'),
        done: `Allowed. ${agent ?? 'It'} carries on`,
      }}
      reload={loadPermissions}
      subject={subject && <Subject text={subject} />}
    >
      <Strong>{agent ?? 'Your agent'}</Strong> wants to {lowerFirst(words)}
    </DecisionCard>
  );
}

interface Decision {
  label: string;
  call: () => Promise<unknown>;
  /** What a toast says once it is decided. */
  done: string;
}

interface DecisionCardProps {
  icon: IconName;
  kicker: string;
  /** The run that the decision is about, if the phone knows it. */
  run: Run | undefined;
  wide?: boolean;
  no: Decision;
  yes: Decision;
  /** Has the list loaded again in which the card stands. */
  reload: () => Promise<void>;
  /** What the words leave to the box below them. */
  subject?: ReactNode;
  children: ReactNode;
}

/** The width of a button with "Approve", for letters of the usual size. */
const NARROWEST = 112;

function DecisionCard({ icon, kicker, run, wide, no, yes, reload, subject, children }: DecisionCardProps) {
  const toast = useToast();
  const workspace = useWorkspaceNow();
  const deciding = useBusy();
  const growth = useGrowth();
  // The list is loaded again after a refusal too: somebody may have decided elsewhere.
  const decide =
    ({ call, done }: Decision) =>
    () =>
      call()
        .then(() => toast.show(done))
        .finally(reload);
  const half = wide && { flex: 1, minWidth: NARROWEST * growth };
  return (
    <NeedCard
      tone="approval"
      icon={icon}
      kicker={kicker}
      wide={wide}
      whole
      subject={subject}
      onPress={run && (() => openRun(run, workspace().state.conversations.get(run.roomId)))}
      actions={
        <>
          <CallButton variant="secondary" style={half} among={deciding} call={decide(no)}>
            {no.label}
          </CallButton>
          <CallButton variant="agent" icon="check" style={half} among={deciding} call={decide(yes)}>
            {yes.label}
          </CallButton>
        </>
      }
    >
      {children}
    </NeedCard>
  );
}
