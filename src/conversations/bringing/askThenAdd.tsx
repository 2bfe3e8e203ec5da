import type { ReactNode } from 'react';
import type { ConversationRecord } from '#/core/records/conversations';

export interface Bringing {
  agentId: string;
  /** What the agent is told first. */
  brief: string;
}

interface AskThenAdd {
  /** Whether the message may go out now. */
  check: (text: string) => Promise<boolean>;
  /** The question, while it is asked. */
  prompt: ReactNode;
}

/** Before a message goes out, deals with the people and agents it mentions who wouldn't see it. */
export function useAskThenAdd(
  _conversation: ConversationRecord | undefined,
  _onBring: (bringing: Bringing) => void,
): AskThenAdd {
  return { check: async () => true, prompt: null };
}
