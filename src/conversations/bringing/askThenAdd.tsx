import { type ReactNode, useEffect, useState } from 'react';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useToast } from '#/ui/toast';
import { outsidersMentioned } from '../rules';
import { AddMentioned, type Answer } from './addMentioned';

interface Bringing {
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

interface Question {
  people: Member[];
  answer: (answer: Answer) => void;
}

/** Before a message goes out, deals with the people and agents it mentions who wouldn't see it. */
export function useAskThenAdd(
  conversation: ConversationRecord | undefined,
  onBring: (bringing: Bringing) => void,
): AskThenAdd {
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const [question, setQuestion] = useState<Question | null>(null);

  // A question that goes with its screen is a cancel too, or the text would be lost.
  useEffect(() => () => question?.answer('cancel'), [question]);

  const ask = async (people: Member[]) => {
    const answer = await new Promise<Answer>((resolve) => setQuestion({ people, answer: resolve }));
    setQuestion(null);
    return answer;
  };

  const check = async (text: string) => {
    if (!conversation) return true;
    const workspace = workspaceNow();
    const { api, upsertConversation } = workspace;
    const outsiders = outsidersMentioned(text, conversation, workspace);

    if (outsiders.people.length > 0) {
      const answer = await ask(outsiders.people);
      if (answer === 'cancel') return false;
      if (answer === 'add') {
        try {
          const ids = outsiders.people.map(({ id }) => id);
          await upsertConversation(api.addRoomMembers(conversation.id, ids));
        } catch (error) {
          toast.fail(error, "They couldn't be added.");
          return false;
        }
      }
    }

    const [agent] = outsiders.agents;
    if (!agent) return true;
    onBring({ agentId: agent.id, brief: text });
    return false;
  };

  const prompt = question && conversation && (
    <AddMentioned people={question.people} room={conversation.name ?? ''} onAnswer={question.answer} />
  );
  return { check, prompt };
}
