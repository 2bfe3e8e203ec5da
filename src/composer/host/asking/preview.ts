import type { SlashOutcome } from '../../types';
import { DONE } from '../outcomes';
import type { CommandPlace } from '../place';

interface Request {
  /** Mentioned in front, but for its own chat. */
  agent?: { handle: string };
  /** The command and what follows it, which may be empty. */
  line: [command: string, rest: string];
  note: string;
  action: string;
  post: () => Promise<void>;
}

/** Shows what will stand in the conversation before it does. */
export function preview(place: CommandPlace, { agent, line, note, action, post }: Request): SlashOutcome {
  const mention = agent && place.conversation().kind !== 'agent' ? `@${agent.handle}` : '';
  return {
    kind: 'preview',
    where: place.where(),
    body: [mention, ...line].filter(Boolean).join(' '),
    note,
    action,
    async confirm() {
      await post();
      return DONE;
    },
  };
}

/** Where the answer goes. */
export const spotOf = ({ roomId, threadRootId }: CommandPlace) => ({ roomId, parentId: threadRootId });
