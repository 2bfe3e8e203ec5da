/*
 * Gathers a task, its parts, its runs and its papers into the one answer that the routes send
 * back. The runs are picked first, because both the attempts and the usage are worked out from
 * them. What the space doesn't have switched on is left out of the answer altogether, not sent
 * empty.
 */
import type { Run } from '#/core/records/runs';
import type { TaskDetail, TaskUsage } from '#/core/records/work';
import { workOf } from '../agents/runs';
import type { Space } from '../state/space';
import { partsOf, type Task, viewOf } from './tasks';

/** A task with everything around it. */
export function detailOf(space: Space, task: Task, memberId: string): TaskDetail {
  const { attempts, github, git, evidence, worktrees, planExchange } = task.papers;
  const runs = runsFor(space, task);
  const runOf = (messageId: string) => runs.find(({ triggerMessageId }) => triggerMessageId === messageId);
  return {
    todo: viewOf(space, task, memberId),
    subtasks: partsOf(space, task.record.id).map((part) => viewOf(space, part, memberId)),
    events: task.events,
    runs,
    planExchange,
    ...(space.has('git-links') && { git }),
    ...(space.has('project-tasks') && {
      evidence,
      attempts: attempts.map((attempt) => ({ ...attempt, run: runOf(attempt.messageId) ?? null })),
      usage: usageOf(space, runs),
    }),
    ...(space.has('task-worktrees') && { worktrees }),
    ...(space.has('github') && github && { github }),
  };
}

/** The newest first. */
function runsFor(space: Space, { record, papers }: Task): Run[] {
  // A run belongs to the task if one of its attempts asked for it, or if it is the very object
  // that the agent's record holds.
  const asked = new Set(papers.attempts.map(({ messageId }) => messageId));
  return [...workOf(space).runs.values()]
    .filter((run) => asked.has(run.triggerMessageId ?? '') || run === record.agent?.run)
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt));
}

/**
 * Runs that never started count for nothing here, not even as unpriced.
 */
function usageOf(space: Space, all: Run[]): TaskUsage {
  const runs = all.filter(({ startedAt }) => startedAt);
  const priced = runs.filter(({ costUsd }) => typeof costUsd === 'number');
  const sum = (numbers: (number | null | undefined)[]) =>
    numbers.reduce<number>((total, number) => total + (number ?? 0), 0);
  // An owner appears once for each run of their agents, so that `bySponsor` can count: owners a,
  // a, b give a two runs and b one. Runs whose agent has no owner drop out.
  const payers = runs.flatMap((run) => space.members.get(run.agentMemberId)?.agent?.ownerMemberId ?? []);
  // Durations are added up before rounding, so two runs of 400 ms make 1 second, not 0. The cost
  // is null when no run has a price, which keeps "unknown" apart from a cost of 0.
  return {
    runs: runs.length,
    delegatedRuns: 0,
    seconds: Math.round(sum(runs.map(({ durationMs }) => durationMs)) / 1000),
    costUsd: priced.length > 0 ? sum(priced.map(({ costUsd }) => costUsd)) : null,
    estimatedRuns: 0,
    unpricedRuns: runs.length - priced.length,
    hiddenCostRuns: 0,
    byRequester: [...new Set(runs.flatMap(({ requestedBy }) => requestedBy ?? []))].map((memberId) => ({
      memberId,
    })),
    bySponsor: [...new Set(payers)].map((memberId) => ({
      memberId,
      runs: payers.filter((payer) => payer === memberId).length,
    })),
  };
}
