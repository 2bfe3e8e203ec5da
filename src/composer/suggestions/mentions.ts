import { createFinder } from '#/core/text/finder';
import { cursorAt, type Edited } from '../formatting';
import { type RoomMentionPeople, roomMentionLabel, roomMentionWord } from '../roomMentions';
import type { Mentionable, Mentionables } from '../types';

const MOST_MEMBERS = 30;

const findAgents = createFinder<Mentionable>(({ handle, name }) => [handle, name]);

/** The part of a handle being typed at the cursor: "hi (@Ma" gives "ma", a bare "@" gives "". */
export function mentionQuery(text: string, cursor: number): string | null {
  return /(?<![\w@])@([\w-]*)$/.exec(text.slice(0, cursor))?.[1]?.toLowerCase() ?? null;
}

/** Puts a handle in place of the part typed at the cursor. */
export function insertMention(text: string, cursor: number, handle: string): Edited {
  const before = text.slice(0, cursor).replace(/@[\w-]*$/, '');
  const gap = /\S$/.test(before) ? ' ' : '';
  const upToCursor = `${before}${gap}@${handle} `;
  return { text: upToCursor + text.slice(cursor), selection: cursorAt(upToCursor.length) };
}

export interface MentionOptions {
  /** The entry that calls on everyone in the conversation. */
  room?: { word: string; label: string };
  agents: Mentionable[];
  people: Mentionable[];
}

export function mentionOptions(
  query: string,
  members: Mentionables,
  everyone: RoomMentionPeople | undefined,
): MentionOptions {
  const agents = findAgents(members.agents, query, MOST_MEMBERS);
  const people = members.findPeople(query, MOST_MEMBERS - agents.length);
  const word = everyone && roomMentionWord(query, everyone.aliases);
  return {
    room: word ? { word, label: roomMentionLabel(everyone.people, word) } : undefined,
    agents,
    people,
  };
}

/** The agents that a message starts: those it mentions, and the one of a private chat in any case. */
export function startingAgents(
  text: string,
  agents: readonly Mentionable[],
  chatAgent: Mentionable | undefined,
): Mentionable[] {
  const handles = new Set(Array.from(text.matchAll(/@([\w-]+)/g), ([, handle]) => handle?.toLowerCase()));
  const mentioned = agents.filter(
    ({ handle, id }) => id !== chatAgent?.id && handles.has(handle.toLowerCase()),
  );
  return chatAgent ? [chatAgent, ...mentioned] : mentioned;
}
