import { type ReactNode, useEffect, useRef, useState } from 'react';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useToast } from '#/ui/toast';
import { outsidersMentioned } from '../rules';
import { AddMentioned, type Answer } from './addMentioned';
import { BringSheet } from './bringSheet';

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
  /** People to add, or the one agent to bring in. */
  about: Member[] | Member;
  answer: (answer: Answer) => void;
}

/**
 * Before a message goes out, asks about the people and agents whom it mentions and who wouldn't see it. With
 * `onBring`, at a conversation's top level, a message to such an agent isn't sent: its text becomes the task
 * with which the person brings the agent in. In a thread the message waits until the agent has joined.
 */
export function useAskThenAdd(
  conversation: ConversationRecord | undefined,
  onBring: ((bringing: Bringing) => void) | undefined,
): AskThenAdd {
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const [question, setQuestion] = useState<Question | null>(null);

  // If the screen closes before the person answers, that is a cancel too: otherwise the text would be lost.
  useEffect(() => () => question?.answer('cancel'), [question]);

  const ask = async (about: Question['about']) => {
    const answer = await new Promise<Answer>((resolve) => setQuestion({ about, answer: resolve }));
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

    const [first] = outsiders.agents;
    if (first && onBring) {
      onBring({ agentId: first.id, brief: text });
      return false;
    }
    for (const agent of outsiders.agents) {
      if ((await ask(agent)) === 'cancel') return false;
    }
    return true;
  };

  const about = question?.about;
  const key = Array.isArray(about) ? 'people' : about?.id;
  return {
    check,
    prompt: question && conversation && <Prompt key={key} {...question} conversation={conversation} />,
  };
}

function Prompt({ about, answer, conversation }: Question & { conversation: ConversationRecord }) {
  const joined = useRef(false);
  if (Array.isArray(about)) {
    return <AddMentioned people={about} room={conversation.name ?? ''} onAnswer={answer} />;
  }
  return (
    <BringSheet
      conversation={conversation}
      initialAgentId={about.id}
      onJoined={() => {
        joined.current = true;
      }}
      onClose={() => answer(joined.current ? 'add' : 'cancel')}
    />
  );
}
