/*
 * Shows a run that waits for approval, in one of two forms. The owner of the agent sees who asks
 * and what will be read, with buttons to decline or approve. Anybody else sees whose approval is
 * awaited, and a cancel button if they may stop the run. After a decision the approvals are loaded
 * again, whether or not the call succeeded.
 */
import { View } from 'react-native';
import type { Run } from '#/core/records/runs';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Strong } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { CallButton, Sentence, TicketCard } from './pieces';
import { StopButton, useMayStop } from './stopButton';
import { RunWish } from './wish';

interface ApprovalCardProps {
  run: Run;
  agentName: string;
  /**
   * Completes the sentence "It will read ...", so it has to be worded to fit there.
   */
  scope: string;
}

/** Somebody wants to use an agent whose owner decides each time. */
export function ApprovalCard({ run, agentName, scope }: ApprovalCardProps) {
  const styles = useStyles();
  const mayStop = useMayStop(run);
  // One busy state for both buttons, so that declining and approving count as a single group.
  const deciding = useBusy();
  const { api, approveRun, loadApprovals, owns, owner, requester, computer } = useWorkspaceValue(
    ({ api, approveRun, loadApprovals, me, member, displayName, agentGateway }) => {
      // Undefined when the member or its agent isn't found. `owns` is then false, and the card
      // takes the waiting form without the deciding buttons.
      const ownerId = member(run.agentMemberId)?.agent?.ownerMemberId;
      return {
        api,
        approveRun,
        loadApprovals,
        owns: ownerId === me.id,
        owner: firstName(member(ownerId)?.displayName),
        requester: firstName(displayName(run.requestedBy)),
        computer: shortName(agentGateway(run.agentMemberId)?.name),
      };
    },
  );

  if (!owns) {
    return (
      <TicketCard tone="warning" style={styles.card}>
        <Sentence icon="hand" tone="warning">
          <Strong>{agentName}</Strong> is waiting for {owner} to approve.
        </Sentence>
        {mayStop && <StopButton run={run} label="Cancel request" />}
      </TicketCard>
    );
  }

  // Load the requests again even if the call failed: somebody may have decided elsewhere.
  const decide = (decision: (runId: string) => Promise<unknown>) => () =>
    decision(run.id).finally(loadApprovals);
  // `decide` only builds the handlers during the render; the call starts at the press. As it uses
  // finally, a failed decision still rejects after the reload, and CallButton receives that
  // failure.
  return (
    <TicketCard tone="warning" style={styles.card}>
      <Sentence icon="hand" tone="warning">
        <Strong>{requester}</Strong> wants to use <Strong>{agentName}</Strong> on your {computer}. It will
        read {scope}.
      </Sentence>
      <RunWish runId={run.id}>
        <View style={styles.buttons}>
          <CallButton
            variant="secondary"
            style={styles.button}
            among={deciding}
            call={decide(api.declineRun)}
          >
            Decline
          </CallButton>
          <CallButton
            variant="agent"
            icon="check"
            style={styles.button}
            among={deciding}
            call={decide(approveRun)}
          >
            Approve
          </CallButton>
        </View>
      </RunWish>
    </TicketCard>
  );
}

/** "Ana's laptop" is a laptop to Ana. */
function shortName(computer: string | undefined): string {
  // Drops everything up to the last possessive, with a straight or a curly apostrophe: "Ana's old
  // laptop" becomes "old laptop". A name without one stays whole. A missing name, or one with
  // nothing after the possessive, gives "computer", so the sentence on the card still reads well.
  return computer?.replace(/^.*['’]s\s+/s, '') || 'computer';
}

const useStyles = createStyles(() => ({
  card: { gap: 12, padding: 12 },
  buttons: { flexDirection: 'row', gap: 8 },
  button: { flex: 1 },
}));
