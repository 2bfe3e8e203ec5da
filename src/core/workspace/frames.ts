import {
  asConversationUpdate,
  asEmoji,
  asGateway,
  asMember,
  asMessage,
  asRun,
  asWorkspace,
  type Check,
  listOf,
  orElse,
  recordOf,
  text,
  withId,
  word,
} from '#/core/records/check';
import type { WorkspaceEvent } from '#/core/records/events';
import { parseJson } from '#/core/server/parsing';

/** What events of these types must bring: without it they are dropped. All others pass as they come. */
const BRINGS: { [T in WorkspaceEvent['type']]?: Check<Extract<WorkspaceEvent, { type: T }>> } = {
  'message.created': recordOf({ message: asMessage }),
  'message.updated': recordOf({ message: asMessage }),
  'conversation.updated': recordOf({ conversation: asConversationUpdate }),
  'run.updated': recordOf({ run: asRun }),
  'member.updated': recordOf({ member: asMember }),
  'gateway.updated': recordOf({ gateway: asGateway }),
  'workspace.updated': recordOf({ workspace: asWorkspace }),
  'todo.updated': recordOf({ todo: withId }),
  'conversation.typing': recordOf({ parentId: orElse(text, null) }),
  'emoji.updated': recordOf({ emoji: listOf(asEmoji) }),
  'message_action.answer': recordOf({
    messageId: text,
    roomId: text,
    relay: recordOf({ id: text, name: text }),
  }),
};

const asEvent = recordOf<WorkspaceEvent>({ type: word });

/** One text from the socket as an event, or null when it isn't one. */
export function readFrame(data: unknown): WorkspaceEvent | null {
  const event = asEvent(parsed(data));
  const check = event && BRINGS[event.type];
  return (check ? check(event) : event) ?? null;
}

function parsed(data: unknown): unknown {
  try {
    return parseJson(String(data));
  } catch {
    return null;
  }
}
