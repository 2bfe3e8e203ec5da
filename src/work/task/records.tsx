/*
 * Gathers the evidence, GitHub state, working copies, usage and attempts of a task, and leaves out
 * whichever is empty. All of it comes from the task's loaded detail, so what changes something on
 * the server refreshes the task afterwards. The check with GitHub is a hook of its own, which
 * other parts of the task can use as well.
 */
import { View } from 'react-native';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Label } from '#/ui/controls/text';
import { useToast } from '#/ui/toast';
import { AttemptList } from './panels/attemptList';
import { EvidenceList } from './panels/evidenceList';
import { TaskGithubSummary } from './panels/githubSummary';
import { TaskUsageSummary } from './panels/usageSummary';
import { WorktreeList } from './panels/worktreeList';
import { useTask } from './taskContext';

/** GitHub may have opened the pull request although its answer got lost. Asks, and tells the person. */
export function useGithubCheck(): () => Promise<void> {
  const { todo, ops } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const toast = useToast();
  return () =>
    ops.act(async () => {
      // The toast tells the outcome before the refresh, so the member needn't wait for the reload
      // to learn it.
      const { settled } = await api.reconcileTaskGithub(todo.id);
      toast.show(settled ? 'Found on GitHub and recorded.' : 'Not on GitHub yet: asking again will open it.');
      await ops.refresh();
    });
}

/** What the agents' work on the task has left behind. */
export function Records() {
  const { todo, detail, access, ops } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const reconcile = useGithubCheck();
  // The detail can be absent while the task itself is already known. This stands below the hooks,
  // which must run on each draw.
  if (!detail) return null;
  const { evidence = [], github, worktrees = [], usage, attempts = [] } = detail;
  const { canEdit } = access;

  const remove = (worktreeId: string) =>
    ops.act(async () => {
      await api.removeWorktree(todo.id, worktreeId);
      await ops.refresh();
    });

  // Editing rights narrow what the server allows: a working copy can be removed only if both
  // agree, and without those rights the GitHub panel gets no function and hence no button.
  return (
    <>
      {evidence.length > 0 && <EvidenceList evidence={evidence} />}
      {github && <TaskGithubSummary github={github} onReconcile={canEdit ? reconcile : undefined} />}
      {worktrees.length > 0 && (
        <WorktreeList
          worktrees={worktrees.map((one) => ({ ...one, canRemove: canEdit && one.canRemove }))}
          onRemove={({ id }) => remove(id)}
        />
      )}
      {usage && usage.runs > 0 && <TaskUsageSummary usage={usage} />}
      {attempts.length > 0 && (
        <View>
          <Label style={{ marginTop: 0 }}>Attempts</Label>
          <AttemptList attempts={attempts} />
        </View>
      )}
    </>
  );
}
