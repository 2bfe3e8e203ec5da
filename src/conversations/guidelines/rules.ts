import type { Followup } from '#/core/records/agents';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import type { Member } from '#/core/records/workspace';
import { clock, daysAgo, shortDate } from '#/core/text/format';

/** The longest guideline for agents that a conversation may have. */
export const GUIDELINE_MAX = 4000;

/** The agents that may answer messages that mention nobody. */
export function answerCandidates(
  room: ConversationRecord,
  agents: Member[],
  canUse: (agent: Member) => boolean,
): Member[] {
  const inRoom = new Set((room.agents ?? []).map(({ memberId }) => memberId));
  return agents.filter(
    (agent) => !agent.hidden && !agent.agent?.job && canUse(agent) && (!room.private || inRoom.has(agent.id)),
  );
}

/** Whether an agent wrote a thread's first message, or was set to work by it in one of these `runs`. */
export function threadIsAgents(
  root: Pick<MessageRecord, 'authorMemberId'>,
  agentId: string,
  runs: readonly Run[] = [],
): boolean {
  return root.authorMemberId === agentId || runs.some((run) => run.agentMemberId === agentId);
}

export function mayCancelFollowup(followup: Followup, meId: string, canManageAgent: boolean): boolean {
  return followup.status === 'pending' && (followup.askedBy === meId || canManageAgent);
}

/** "tomorrow at 3:05 PM", "Mar 4 at 9:00 AM" */
export function formatWhen(time: string | Date, now: Date): string {
  const date = new Date(time);
  const nearby = new Map([
    [0, 'today'],
    [-1, 'tomorrow'],
    [1, 'yesterday'],
  ]);
  return `${nearby.get(daysAgo(date, now)) ?? shortDate(date, now)} at ${clock(date)}`;
}
