/*
 * Draws the card for an agent's answer: who replied, where, and the text if it is at hand. The
 * text is taken from the latest message that the state holds for the room. The card and its button
 * both open the run.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import { plainText } from '#/core/text/markdown';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { openRun } from '../agentWork/openRun';
import { NeedCard } from '../decisions/needCard';
import type { AgentReply } from './needs';

/** An agent has answered the person, who hasn't read it yet. */
export function ReplyCard({ run }: { run: AgentReply }) {
  const { agent, conversation, latest } = useWorkspaceValue(({ member, state }) => ({
    agent: member(run.agentMemberId)?.displayName ?? 'An agent',
    conversation: state.conversations.get(run.roomId),
    latest: state.latest.get(run.roomId),
  }));
  // The latest message may be a different one by now, and its text must not appear as the agent's
  // answer. The empty string then makes the card say that the answer is ready.
  const answer = latest?.messageId === run.replyMessageId ? plainText(latest.body) : '';
  const open = () => openRun(run, conversation);
  return (
    <NeedCard
      tone="agent"
      icon="agent"
      kicker={`${agent} replied · ${placeOf(conversation)}`}
      onPress={open}
      actions={
        <Button variant="secondary" size="sm" iconRight="arrow-right" onPress={open}>
          Open thread
        </Button>
      }
    >
      {answer || 'Your answer is ready.'}
    </NeedCard>
  );
}

/**
 * A conversation that the state doesn't hold has no kind, so it ends up in the default and is
 * called a direct message.
 */
function placeOf(conversation: ConversationRecord | undefined): string {
  switch (conversation?.kind) {
    case 'room':
      return `#${conversation.name}`;
    case 'agent':
      return 'Private chat';
    default:
      return 'Direct message';
  }
}
