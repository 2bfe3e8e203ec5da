/*
 * Sums up a task's issue, pull request and review on GitHub in one line, followed by a warning for
 * each action that hasn't ended well. The button for checking appears only if the caller passes a
 * function for it and an outcome is still open.
 */
import { Text } from 'react-native';
import type { TaskGithub } from '#/core/records/work';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { inOrder } from '#/ui/inOrder';
import { PageLink, Panel, usePanelStyles } from './panel';
import { WarningLine } from './warningLine';

interface TaskGithubSummaryProps {
  github: TaskGithub;
  /** Looks on GitHub for what the server doesn't know for sure. */
  onReconcile?: () => Promise<unknown>;
}

/**
 * A state that isn't listed is shown by its own name with spaces for underscores, so
 * "review_required" would read "review required".
 */
const REVIEWS = {
  approved: 'Approved',
  changes_requested: 'Changes requested',
  commented: 'Reviewed with comments',
};

const UNSURE =
  "GitHub didn't answer when its pull request was opened, so it may or may not exist. Asking again checks first: never a second one.";

/** A task's issue and pull request on GitHub. */
export function TaskGithubSummary({ github, onReconcile }: TaskGithubSummaryProps) {
  const styles = usePanelStyles();
  const { busy, run } = useBusy();
  const { repository, issueNumber, issueUrl, prNumber, prUrl, prState, reviewState, actions } = github;
  // Actions with another status need no attention and are left out. A missing list counts as
  // empty.
  const open = (actions ?? []).filter(({ status }) => ['uncertain', 'pending', 'failed'].includes(status));
  // An action that failed has a known outcome, so if all the open ones failed there is nothing to
  // check and no button.
  return (
    <Panel label={`GitHub · ${repository}`}>
      <Text style={styles.body}>
        <PageLink url={issueUrl}>{`Issue #${issueNumber}`}</PageLink>
        {' · '}
        {prNumber ? <PageLink url={prUrl}>{`Pull request #${prNumber}`}</PageLink> : 'no pull request yet'}
        {prNumber && prState ? ` (${prState})` : ''}
        {reviewState ? ` · ${REVIEWS[reviewState] ?? reviewState.replaceAll('_', ' ')}` : ''}
      </Text>
      {inOrder(open, ({ status, error }) => (
        <WarningLine>{status === 'failed' ? failureLine(error) : UNSURE}</WarningLine>
      ))}
      {onReconcile && open.some(({ status }) => status !== 'failed') && (
        <Button
          size="sm"
          variant="ghost"
          icon="refresh-cw"
          busy={busy}
          style={styles.button}
          onPress={() => run(onReconcile)}
        >
          Check with GitHub
        </Button>
      )}
    </Panel>
  );
}

/**
 * An empty error text gets the general reason too, not just a missing one.
 */
function failureLine(error: string | undefined): string {
  return `Opening its pull request failed: ${error || 'GitHub refused it'}.`;
}
