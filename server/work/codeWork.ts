/*
 * Keeps a task's records of branches, pull requests and evidence while agents work on it.
 * `branchOf` runs when work that will change files begins, and `recordWork` when a result comes
 * in. They meet in the active worktree entry, which the first adds and the second looks up by
 * agent.
 */
import type { Member } from '#/core/records/workspace';
import { projectsIn } from '../projects/projects';
import { newId, randomText } from '../state/ids';
import type { Space } from '../state/space';
import type { Outcome } from './outcomes';
import { note, type Task } from './tasks';

/** Gives an agent a working copy and a branch of its own for a task. */
export function branchOf(space: Space, { record, papers }: Task, agent: Member): void {
  // A second attempt by the same agent goes on in the copy it has, so nothing is added twice.
  if (papers.worktrees.some(({ agentId, status }) => agentId === agent.id && status === 'active')) return;
  const words = record.title.toLowerCase().match(/[a-z0-9]+/g) ?? [];
  // With the ref `T-7`, "Find the friendliest harbour by boat" gives
  // `t-7-find-the-friendliest-harbour`: four words at most. A task without a ref starts with the
  // title's words.
  const branch = [record.ref?.toLowerCase(), ...words.slice(0, 4)].filter(Boolean).join('-');
  const computer = space.gateways.get(agent.agent?.gatewayId ?? '');
  papers.worktrees.push({
    id: newId('worktree'),
    status: 'active',
    agentId: agent.id,
    computerName: computer?.name ?? 'a computer',
    branch,
    baseRef: 'main',
    baseCommit: randomText(10),
    changedFiles: [],
    uncommitted: 0,
    overlaps: [],
    canRemove: false,
  });
  papers.git.push({ id: newId('git'), kind: 'branch', ref: branch, title: '', state: 'open', commits: 0 });
}

/** Writes down what an agent hands in, with the pull request where it changed files. */
export function recordWork(
  space: Space,
  task: Task,
  agentId: string,
  { summary, changedFiles = [] }: Extract<Outcome, { kind: 'result' }>,
): void {
  const { record, papers } = task;
  const worktree = papers.worktrees.find((one) => one.agentId === agentId && one.status === 'active');
  const [repository] = projectsIn(space).get(record.projectId ?? '')?.repositories ?? [];
  // A result without files, a worktree or a repository leaves no evidence here; its summary still
  // reaches the task through `complete`.
  if (!worktree || !repository || changedFiles.length === 0) return;
  const headCommit = randomText(10);
  const known = papers.git.find(({ kind }) => kind === 'pull_request');
  // A later result keeps the number of the first pull request. A first one after two attempts gets
  // 442.
  const ref = known?.ref ?? String(440 + papers.attempts.length);
  const url = `${repository.remoteUrl}/pull/${ref}`;
  Object.assign(worktree, { changedFiles, headCommit, canRemove: true });
  // This has to come before the new pull request is added, which already starts at one commit and
  // would otherwise count two.
  for (const link of papers.git) link.commits += 1;
  if (!known) {
    papers.git.unshift({
      id: newId('git'),
      kind: 'pull_request',
      ref,
      title: record.title,
      url,
      state: 'open',
      commits: 1,
    });
    note(space, task, null, 'git', `Pull request #${ref} was opened`);
  }
  papers.evidence.unshift({
    id: newId('evidence'),
    authorId: agentId,
    createdAt: space.now(),
    summary,
    verification: '`npm test` is green.',
    limitations: '',
    decisions: '',
    openQuestions: '',
    nextSteps: '',
    prUrl: url,
    baseCommit: worktree.baseCommit,
    headCommit,
    changedFiles,
  });
}
