import type { ConversationRecord } from '#/core/records/conversations';
import { serverHas } from '#/core/server/features';
import { plural } from '#/core/text/format';
import type { WorkspaceContext } from '#/core/workspace/context';
import { peopleIn } from '#/core/workspace/peopleIn';

/** A message can call on everyone in a conversation of at least so many people. */
const ROOM_MENTION_MIN_PEOPLE = 3;
/** The app asks before a message calls on more people than this. */
const ROOM_MENTION_CONFIRM_ABOVE = 20;
export const ROOM_MENTION_WORDS = ['channel', 'room', 'all', 'everyone', 'here'] as const;

export interface RoomMentionPeople {
  people: number;
  /** Whether "@channel", "@all", "@everyone" and "@here" work like "@room". */
  aliases: boolean;
}

/** Whom "@room" would notify; absent where nobody can be called that way. */
export function roomMentionPeople(
  workspace: Pick<WorkspaceContext, 'member' | 'capabilities'>,
  conversation: ConversationRecord | null | undefined,
): RoomMentionPeople | undefined {
  if (!conversation || conversation.kind === 'agent' || !serverHas(workspace, 'room-mention'))
    return undefined;
  const people = peopleIn(workspace, conversation);
  if (people < ROOM_MENTION_MIN_PEOPLE) return undefined;
  return { people, aliases: serverHas(workspace, 'channel-mention') };
}

export function needsRoomMentionConfirm(people: number): boolean {
  return people > ROOM_MENTION_CONFIRM_ABOVE;
}

const CODE = [/```.*?(?:```|$)/gs, /~~~.*?(?:~~~|$)/gs, /`[^`\n]*`/g];
const ROOM_MENTION = new RegExp(`(?<![\\w@/.+-])@(?:${ROOM_MENTION_WORDS.join('|')})(?![\\w-])`, 'i');

/** Whether a message calls on everyone. What stands in code doesn't. */
export function mentionsRoomText(text: string): boolean {
  return ROOM_MENTION.test(CODE.reduce((rest, code) => rest.replace(code, ' '), text));
}

/** The word to offer for the part of it typed so far. */
export function roomMentionWord(query: string, aliases: boolean): string | undefined {
  const part = query.trim().toLowerCase();
  const words = aliases ? ROOM_MENTION_WORDS : ['room'];
  return words.find((word) => word.startsWith(part));
}

export function roomMentionLabel(people: number, word = 'room'): string {
  return `${word}: notify everyone here (${plural(people, 'person', 'people')})`;
}

export function roomMentionConfirmLine(people: number): string {
  return `This notifies ${plural(people, 'person', 'people')}. Send?`;
}
