import type { TaskNeed, WorkRow } from '#/core/records/work';
import { formatDay } from '#/core/text/format';
import type { WorkspaceContext } from '#/core/workspace/context';

/** What a row wants of the member. A run to approve has buttons for that. */
export const NEED_WORDS: Readonly<Partial<Record<TaskNeed, string>>> = {
  review: 'Review it',
  blocked: 'Blocked: needs you',
  failed: 'It failed',
  unblock: 'Blocked: waits on you',
  plan: 'Approve its plan',
};

/** What else there is to know about a row, in one line. */
export function factsLine(
  { task, projectName, runsOn, attempts, delegated, hasEvidence, overlaps }: WorkRow,
  { me, member }: Pick<WorkspaceContext, 'me' | 'member'>,
  today: Date,
): string {
  const agent = member(task.agent?.memberId)?.displayName;
  return [
    projectName,
    agent && `${agent}${runsOn ? ` on ${computerOf(runsOn, me.id)}` : ''}`,
    attempts > 1 && `${attempts} attempts`,
    delegated > 0 && `asked ${delegated} more`,
    hasEvidence && 'handed in',
    overlaps > 0 &&
      `changes files ${overlaps === 1 ? 'another task changes' : `${overlaps} other tasks change`} too`,
    task.status === 'done' && task.completedAt && `done ${formatDay(task.completedAt, today)}`,
  ]
    .filter(Boolean)
    .join(' · ');
}

/** Computers are often called after their owner. To that person, "Ana's laptop" becomes "your laptop". */
function computerOf(
  { computerName, ownerId, serverHosted }: NonNullable<WorkRow['runsOn']>,
  myId: string,
): string {
  if (serverHosted || ownerId !== myId) return computerName;
  return `your ${computerName.replace(/^.*['’]s\s+/, '')}`;
}
