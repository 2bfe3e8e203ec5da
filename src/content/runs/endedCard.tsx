/*
 * Tells in one sentence how a run ended without success and, where that makes sense, offers to run
 * it again. The status picks the icon and the words, while the red tone and the stronger button
 * are kept for "failed". The retry goes through the workspace's api and needs a member agent, a
 * conversation that isn't archived and a status other than "interrupted".
 */
import type { Run } from '#/core/records/runs';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Strong } from '#/ui/controls/text';
import type { IconName } from '#/ui/icon';
import { createStyles } from '#/ui/theme';
import { CallButton, Sentence, TicketCard } from './pieces';

type Ended = 'failed' | 'cancelled' | 'declined' | 'interrupted';

/**
 * As a Record over Ended, it doesn't compile until a newly added status has its icon.
 */
const ICONS: Record<Ended, IconName> = {
  failed: 'circle-alert',
  cancelled: 'circle-stop',
  declined: 'circle-slash',
  interrupted: 'circle-stop',
};

interface EndedCardProps {
  run: Run;
  status: Ended;
  agentName: string;
  /** The agent is no member any more. */
  removed: boolean;
}

/** A run that came to no good end, until there is a newer one. */
export function EndedCard({ run, status, agentName, removed }: EndedCardProps) {
  const styles = useStyles();
  const api = useWorkspaceValue((workspace) => workspace.api);
  // Nobody works in an archived conversation.
  const archived = useWorkspaceValue(({ state }) => state.archived.has(run.roomId));
  const failed = status === 'failed';
  const tone = failed ? 'danger' : 'quiet';
  return (
    <TicketCard tone={tone} style={styles.card}>
      <Sentence icon={ICONS[status]} tone={tone}>
        <Strong>{agentName}</Strong> {wordsFor(status, run.error)}
      </Sentence>
      {status !== 'interrupted' && !removed && !archived && (
        <CallButton
          variant={failed ? 'secondary' : 'ghost'}
          icon="rotate-ccw"
          style={styles.button}
          call={() => api.retryRun(run.id)}
        >
          Try again
        </CallButton>
      )}
    </TicketCard>
  );
}

/**
 * Each text carries on the sentence after the agent's name, so it starts with a lower-case verb.
 * For "interrupted" and "failed", an empty error counts as none: a failed run with '' reads
 * "couldn't finish: unknown error".
 */
function wordsFor(status: Ended, error: string | null | undefined): string {
  switch (status) {
    case 'interrupted':
      return `was interrupted: ${error || "its outcome isn't known."} Nothing is redone until someone decides, in Wickloft on a computer.`;
    case 'cancelled':
      return 'was stopped. Nothing after that point was saved.';
    case 'declined':
      return `didn't run: ${error ?? 'its owner declined.'} Ask again, or use another agent.`;
    case 'failed':
      return `couldn't finish: ${error || 'unknown error'}`;
  }
}

const useStyles = createStyles(() => ({
  card: { gap: 8, padding: 12 },
  button: { alignSelf: 'flex-end' },
}));
