import type { Followup } from '#/core/records/agents';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import type { Member } from '#/core/records/workspace';
import type { Calls } from '#/core/server/calls';
import { clock, daysAgo, shortDate } from '#/core/text/format';
import { useCalls } from '#/core/workspace/calls';

/** The longest guideline for agents that a conversation may have. */
export const GUIDELINE_MAX = 4000;

/** What agents are told in a conversation, who answers there unasked, and when agents come back to it. */
export function useGuidelinesApi() {
  return guidelineCalls(useCalls());
}

function guidelineCalls({ send, list, record }: Calls) {
  const of = (kind: 'rooms' | 'agents' | 'followups', id: string) => `/api/${kind}/${encodeURIComponent(id)}`;
  return {
    /** An empty text takes the guideline away. */
    setGuideline: (roomId: string, text: string) =>
      record<ConversationRecord>('PUT', `${of('rooms', roomId)}/guideline`, { text }),
    /** Null: agents answer only when they are mentioned. */
    setResponder: (roomId: string, agentId: string | null) =>
      record<ConversationRecord>('PUT', `${of('rooms', roomId)}/responder`, { agentId }),
    /** The waiting ones first, then those of the last week. */
    agentFollowups: (agentId: string) => list<Followup>('GET', `${of('agents', agentId)}/followups`),
    cancelFollowup: (followupId: string) => send('POST', `${of('followups', followupId)}/cancel`, {}),
  };
}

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

/** Whether the agent started a thread, or was set to work by its first message. */
export function threadIsAgents(
  root: Pick<MessageRecord, 'id' | 'authorMemberId'>,
  agentId: string,
  runs: Iterable<Run>,
): boolean {
  if (root.authorMemberId === agentId) return true;
  return Array.from(runs).some((run) => run.triggerMessageId === root.id && run.agentMemberId === agentId);
}

export function mayCancelFollowup(followup: Followup, meId: string, canManageAgent: boolean): boolean {
  return followup.status === 'pending' && (followup.askedBy === meId || canManageAgent);
}

/** "tomorrow at 3:05 PM", "Mar 4 at 9:00 AM" */
export function formatWhen(time: string | Date, now = new Date()): string {
  const date = new Date(time);
  const nearby = new Map([
    [0, 'today'],
    [-1, 'tomorrow'],
    [1, 'yesterday'],
  ]);
  return `${nearby.get(daysAgo(date, now)) ?? shortDate(date, now)} at ${clock(date)}`;
}
