import { postOnce } from '#/core/workspace/postOnce';
import type { SlashOutcome } from '../../types';
import { DONE } from '../outcomes';
import type { CommandPlace } from '../place';

interface Request {
  /** The agent that the message mentions first, except in the agent's own chat. */
  agent?: { handle: string };
  /** The command and what follows it, which may be empty. */
  line: [command: string, rest: string];
  note: string;
  action: string;
  post: () => Promise<unknown>;
}

/** Shows the person the message before it is posted. */
export function preview(place: CommandPlace, { agent, line, note, action, post }: Request): SlashOutcome {
  const mention = agent && place.conversation().kind !== 'agent' ? `@${agent.handle}` : '';
  const body = [mention, ...line].filter(Boolean).join(' ');
  return {
    kind: 'preview',
    where: place.where(),
    body,
    note,
    action,
    async confirm() {
      // When an answer is lost, a second message would set the agent to work twice.
      await postOnce(place.workspace(), {
        roomId: place.roomId,
        rootId: place.threadRootId,
        asked: body,
        isIt: (message) => message.body.trim() === body,
        post,
      });
      return DONE;
    },
  };
}

/** Where the answer goes. */
export const spotOf = ({ roomId, threadRootId }: CommandPlace) => ({ roomId, parentId: threadRootId });
