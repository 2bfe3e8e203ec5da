import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';

export interface Answers {
  name: string;
  handle: string;
  /** Why it won't answer the person. */
  note?: string;
}

/** The agent that answers in a room when nobody is mentioned; in a thread only where it takes part. */
export function useAnswers(
  _conversation: ConversationRecord | undefined,
  _threadRoot?: MessageRecord,
): Answers | undefined {
  return undefined;
}
