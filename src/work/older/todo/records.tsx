/*
 * Gathers evidence, GitHub state, usage, working copies and attempts from the task's detail and
 * shows a panel for each kind that has something in it. It changes one thing itself: removing a
 * working copy, which goes through the API and then reloads the detail.
 */
import { useWorkspaceValue } from '#/core/workspace/context';
import { useToast } from '#/ui/toast';
import { AttemptList } from '../../task/panels/attemptList';
import { EvidenceList } from '../../task/panels/evidenceList';
import { TaskGithubSummary } from '../../task/panels/githubSummary';
import { TaskUsageSummary } from '../../task/panels/usageSummary';
import { WorktreeList } from '../../task/panels/worktreeList';
import { useGithubCheck } from '../../task/records';
import { Section } from '../../task/sections/section';
import { useTask } from '../../task/taskContext';

/** What the agents' work on the to-do has left behind. */
export function Records() {
  const { todo, detail, ops } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const toast = useToast();
  const reconcile = useGithubCheck();
  // Stands after the hooks, which must run in the same order on each render whether or not the
  // detail has loaded.
  if (!detail) return null;
  const { evidence = [], github, usage, worktrees = [], attempts = [] } = detail;

  const remove = (worktreeId: string) =>
    ops.act(async () => {
      // The order matters: a failed removal shows no toast, and the refresh comes after it so that
      // the reloaded list can leave the copy out.
      await api.removeWorktree(todo.id, worktreeId);
      toast.show('Working copy removed. Its branch stays.');
      await ops.refresh();
    });

  return (
    <>
      {evidence.length > 0 && <EvidenceList evidence={evidence} />}
      {github && <TaskGithubSummary github={github} onReconcile={reconcile} />}
      {usage && <TaskUsageSummary usage={usage} />}
      {worktrees.length > 0 && <WorktreeList worktrees={worktrees} onRemove={({ id }) => remove(id)} />}
      {attempts.length > 0 && (
        <Section title="Attempts">
          <AttemptList attempts={attempts} />
        </Section>
      )}
    </>
  );
}
