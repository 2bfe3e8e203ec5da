import type { ReactNode } from 'react';
import { Subject, subjectOf } from '#/content/runs/permissionAsk';
import { CallButton } from '#/content/runs/pieces';
import type { Approval, PermissionRequest, Run } from '#/core/records/runs';
import { firstName, lowerFirst } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Strong } from '#/ui/controls/text';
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
  const { api, loadApprovals, agent, requester } = useWorkspaceValue(
    ({ api, loadApprovals, member, displayName }) => ({
      api,
      loadApprovals,
      agent: member(run.agentMemberId)?.displayName,
      requester: firstName(displayName(run.requestedBy)),
    }),
  );
  // The request begins with the agent's name.
  const wish = plainText(text).replace(/@[\w-]+\s*/, '');
  return (
    <DecisionCard
      icon="hand"
      kicker={`Approval · ${where}`}
      run={run}
      wide={wide}
      no={{ label: 'Decline', call: () => api.declineRun(run.id), done: `Declined. ${requester} was told` }}
      yes={{
        label: 'Approve',
        call: () => api.approveRun(run.id),
        done: `Approved. ${agent ?? 'The agent'} will start`,
      }}
      reload={loadApprovals}
      about={text}
    >
      <Strong>{requester}</Strong> wants <Strong>{agent ?? 'your agent'}</Strong> to “{wish}”
    </DecisionCard>
  );
}

/** An agent that asks to be allowed one thing. */
export function PermissionCard({ request, wide }: RequestProps<PermissionRequest>) {
  const { id, where } = request;
  const { words, subject } = wishOf(request);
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
      whole
      subject={subject && <Subject text={subject} />}
    >
      <Strong>{agent ?? 'Your agent'}</Strong> wants to {lowerFirst(words)}
    </DecisionCard>
  );
}

/** About three lines of a narrow card in most fonts. A sentence of that length may take more, and is never cut. */
const SHORT = 80;
const isShort = (text: string) => text.length <= SHORT && !text.includes('\n');

/** What an agent wants to do: in words, and in a box that unfolds where those would get too long. */
function wishOf({ summary, input }: PermissionRequest): { words: string; subject?: string } {
  const subject = subjectOf(input) ?? '';
  // "Run the test suite" doesn't say which command that is.
  if (isShort(summary) && summary.includes(subject)) return { words: summary };
  // "Run git fetch": the command then stands in the box alone.
  const words = summary.endsWith(subject) ? summary.slice(0, summary.length - subject.length) : summary;
  return isShort(words) ? { words, subject } : { words: '', subject: `${words}\n\n${subject}`.trim() };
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
  about?: string;
  whole?: boolean;
  subject?: ReactNode;
  children: ReactNode;
}

function DecisionCard({
  icon,
  kicker,
  run,
  wide,
  no,
  yes,
  reload,
  about,
  whole,
  subject,
  children,
}: DecisionCardProps) {
  const toast = useToast();
  const workspace = useWorkspaceNow();
  const deciding = useBusy();
  // The list is loaded again after a refusal too: somebody may have decided elsewhere.
  const decide =
    ({ call, done }: Decision) =>
    () =>
      call()
        .then(() => toast.show(done))
        .finally(reload);
  const half = wide && { flex: 1 };
  return (
    <NeedCard
      tone="approval"
      icon={icon}
      kicker={kicker}
      wide={wide}
      about={about}
      whole={whole}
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
