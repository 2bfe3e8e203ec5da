/*
 * Lists what can be chosen for a followed repository, with the words for each choice: the kinds of
 * news, which workflow runs count, and what started them. The last two lists narrow down the
 * "workflows" entry of the first. The ids are typed by the records, so a misspelt one fails type
 * checking, but one left out does not.
 */
import type { GithubFeature, WorkflowEvent, WorkflowMode } from '#/core/records/github';

/**
 * `Id` ties a list to one set of ids, so a run mode can't slip in among the features.
 */
interface Choice<Id> {
  id: Id;
  label: string;
  /**
   * Says what the choice covers; `RUN_EVENTS` goes without it.
   */
  detail: string;
}

/** What a room can hear of a repository. */
export const FEATURES: readonly Choice<GithubFeature>[] = [
  { id: 'issues', label: 'Issues', detail: 'Opened, closed, reopened' },
  { id: 'pulls', label: 'Pull requests', detail: 'Opened, merged, closed, review requests' },
  { id: 'commits', label: 'Commits', detail: 'Pushes to the branches below' },
  { id: 'releases', label: 'Releases', detail: 'Published' },
  { id: 'deployments', label: 'Deployments', detail: 'Started, deployed, failed' },
  { id: 'reviews', label: 'Reviews', detail: 'Approvals and requested changes' },
  { id: 'comments', label: 'Comments', detail: 'On issues and pull requests' },
  { id: 'branches', label: 'Branches', detail: 'Created and deleted' },
  { id: 'workflows', label: 'Actions', detail: 'Workflow runs: which ones is set below' },
];

/** Which workflow runs a room hears about. */
export const RUN_MODES: readonly Choice<WorkflowMode>[] = [
  { id: 'all', label: 'Every run', detail: 'One message per run, from queued to its result' },
  { id: 'changes', label: 'Failures and fixes', detail: 'A failed run, and the first pass after one' },
  { id: 'failures', label: 'Failures only', detail: 'Only runs that fail' },
];

/** What may have started these runs. */
export const RUN_EVENTS: readonly Omit<Choice<WorkflowEvent>, 'detail'>[] = [
  { id: 'push', label: 'Push' },
  { id: 'pull_request', label: 'Pull request' },
  { id: 'schedule', label: 'Schedule' },
  { id: 'workflow_dispatch', label: 'Manual' },
  { id: 'release', label: 'Release' },
  { id: 'merge_group', label: 'Merge queue' },
];
