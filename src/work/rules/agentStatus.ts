/*
 * Puts an agent's work on a task into a short label, a tone and whether it is busy. The agent's
 * state settles most cases by itself; for `working` the run's status decides further between
 * waiting for approval, queued and running.
 */
import type { Todo, TodoAgent } from '#/core/records/work';
import type { WorkspaceContext } from '#/core/workspace/context';

export interface AgentStatus {
  label: string;
  tone: 'warning' | 'ok' | 'danger' | 'agent' | 'neutral';
  /** The agent is busy with it. */
  working: boolean;
}

/** How an agent's work on a task stands, in one line; null when there is nothing to say. */
export function agentStatus(
  { agent, subtasks }: Todo,
  member: WorkspaceContext['member'],
): AgentStatus | null {
  switch (agent?.state) {
    case 'blocked':
      return { label: 'Blocked', tone: 'warning', working: false };
    case 'review':
      return { label: 'Ready for review', tone: 'ok', working: false };
    case 'plan':
      return { label: 'Plan to approve', tone: 'warning', working: false };
    case 'failed':
      return { label: "Didn't finish", tone: 'danger', working: false };
    case 'subtasks':
      // With 2 of 5 done it reads "Sub-tasks · 2 of 5". A blocked one changes the tone only: the
      // work still counts as going on.
      return {
        label: subtasks ? `Sub-tasks · ${subtasks.done} of ${subtasks.total}` : 'Sub-tasks',
        tone: subtasks?.blocked ? 'warning' : 'agent',
        working: true,
      };
    case 'working':
      return runStatus(agent, member);
    default:
      return null;
  }
}

function runStatus({ run, memberId }: TodoAgent, member: WorkspaceContext['member']): AgentStatus {
  if (run?.status === 'approval') {
    // Two lookups: the agent's own member record names its owner's id, and that id gives the
    // owner. If either finds nothing, the label says "its owner".
    const owner = member(member(memberId)?.agent?.ownerMemberId);
    const label = `Waiting for ${owner?.displayName ?? 'its owner'} to approve`;
    return { label, tone: 'warning', working: false };
  }
  if (run?.status === 'queued') return { label: queueWords(run), tone: 'neutral', working: false };
  if (run?.status === 'running' && run.permissions?.length) {
    return { label: 'Needs your OK', tone: 'warning', working: true };
  }
  // Also the answer for an agent at work that has no run.
  return { label: 'Working', tone: 'agent', working: true };
}

function queueWords({ waitReason, position }: NonNullable<TodoAgent['run']>): string {
  if (waitReason === 'computer_offline') return 'Queued · its computer is offline';
  // A position of 0 or none gives the bare "Queued"; 3 gives "Queued · 3 ahead".
  return position ? `Queued · ${position} ahead` : 'Queued';
}
