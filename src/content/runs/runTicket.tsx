import { memo, useState } from 'react';
import { LayoutAnimationConfig } from 'react-native-reanimated';
import type { Run } from '#/core/records/runs';
import { useWorkspaceValue } from '#/core/workspace/context';
import { ApprovalCard } from './approvalCard';
import { DoneCard, useDoneMoment } from './doneCard';
import { EndedCard } from './endedCard';
import { LiveCard } from './liveCard';

interface RunTicketProps {
  run: Run;
  /** What the agent reads before it starts. */
  scope?: string;
}

/**
 * How one piece of agent work is going, with what the person may do about it. Of several tickets side by side only
 * the one whose run has changed is drawn again.
 */
export const RunTicket = memo(function RunTicket({ run, scope = 'the thread' }: RunTicketProps) {
  const agent = useWorkspaceValue(({ member }) => member(run.agentMemberId));
  const agentName = agent?.displayName ?? 'Removed agent';
  const justDone = useDoneMoment(run.status);
  const [expanded, setExpanded] = useState(false);

  const card = () => {
    switch (run.status) {
      case 'succeeded':
        return justDone ? <DoneCard run={run} agentName={agentName} /> : null;
      case 'approval':
        return <ApprovalCard run={run} agentName={agentName} scope={scope} />;
      case 'failed':
      case 'cancelled':
      case 'declined':
      case 'interrupted':
        return <EndedCard run={run} status={run.status} agentName={agentName} removed={!agent} />;
      case 'queued':
      case 'running':
        return (
          <LiveCard
            run={run}
            agentName={agentName}
            scope={scope}
            expanded={expanded}
            onToggle={() => setExpanded(!expanded)}
          />
        );
      // A newer server may send a status that this app doesn't know.
      default:
        run.status satisfies never;
        return null;
    }
  };

  // Rows that come into view are drawn anew, and appear at once: only what changes there fades and slides.
  return <LayoutAnimationConfig skipEntering>{card()}</LayoutAnimationConfig>;
});
