/*
 * Answers one member's request for a draft, a summary or a translation without posting anything in
 * the room. The handler finds the message and the agent, queues a run marked as ephemeral,
 * composes the text at once and stores it as that run's course under the run's id. The caller gets
 * only the ids of the agent and the run.
 */
import type { MessageRecord } from '#/core/records/messages';
import { coursesOf, queueRun } from '../agents/runs';
import { readable } from '../conversations/conversations';
import { found } from '../http/refusal';
import type { Router } from '../http/router';
import { NO_MESSAGE } from '../messages/posting';
import type { Conversation } from '../state/space';
import { askedAgent } from './whomToAsk';
import { draftReply, inShort, translated } from './writing';

/** Drafts, summaries and translations that an agent makes for one person alone. */
export function privateAnswerRoutes(routes: Router): void {
  routes.member('POST /api/commands/ephemeral', (call) => {
    const { space, me, fields } = call;
    const conversation = readable(space, fields.text('roomId'), me);
    const kind = fields.oneOf('kind', ['draft', 'tldr', 'translate']);
    const language = kind === 'translate' ? fields.text('language', 'Into which language?') : '';
    const message = found(
      conversation.messages.find(({ id, deleted }) => id === fields.text('messageId') && !deleted),
      NO_MESSAGE,
    );
    const agent = askedAgent(call, conversation);

    // A reply ties the run to its thread's root; a message without a parent counts as the root
    // itself.
    const run = queueRun(space, {
      agent,
      requestedBy: me.id,
      roomId: conversation.record.id,
      triggerMessageId: null,
      threadRootId: message.parentId ?? message.id,
      ephemeral: {},
    });
    // A summary takes in the replies, a translation does so only with the thread flag, and a draft
    // looks at the one message.
    const text =
      kind === 'draft'
        ? draftReply(space, message)
        : kind === 'tldr'
          ? inShort(space, withReplies(conversation, message))
          : translated(fields.flag('thread') ? withReplies(conversation, message) : [message], language);
    // A translation of which no part is known comes back as null, which becomes an empty answer
    // with an error.
    coursesOf(space).set(run.id, {
      steps: ['Using room_history (wickloft)'],
      answer: text ?? '',
      error: text ? undefined : `${agent.displayName} can't write that in ${language}.`,
    });
    return { agentId: agent.id, runId: run.id };
  });
}

function withReplies({ messages }: Conversation, root: MessageRecord): MessageRecord[] {
  return [root, ...messages.filter(({ parentId, kind }) => parentId === root.id && kind === 'message')];
}
