import type { Followup } from '#/core/records/agents';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Calls } from '#/core/server/calls';
import { useCalls } from '#/core/workspace/calls';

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
