/*
 * Puts how an agent's work stands, and how it ends and reports, into short words for the screen.
 */
import type { Todo, TodoAgent } from '#/core/records/work';
import type { AgentStatus } from '../../rules/agentStatus';
import { taskStateLabel } from '../words';

/** How the agent's work stands, also where its status says nothing. */
export function standing({ status, state, agentPausedAt }: Todo, work: AgentStatus | null): string {
  const open = status === 'open';
  // A pause hides the work's own label, but only on an open task.
  if (open && agentPausedAt) return 'Paused';
  if (work) return work.label;
  if (state && state !== 'open') return taskStateLabel(state);
  return open ? 'Not working on it now' : 'Done';
}

/**
 * Both are needed: 'thread' without a thread id is told as a private chat.
 */
export function reportsInThread({ report, reportThreadId }: TodoAgent): boolean {
  return report === 'thread' && Boolean(reportThreadId);
}

export function reportLine(agent: TodoAgent): string {
  const end = agent.finish === 'close' ? 'Closes it itself' : 'Comes back for review';
  return `${end} · reports in ${reportsInThread(agent) ? 'its thread' : 'a private chat'}`;
}
