/*
 * Reads a room's topic, its new name and its invitations. Topic and name are worked on as one
 * string, while an invitation is read token by token. The first token that isn't a mention, finds
 * no one or names an agent who can't join refuses the whole line, so no partial list is returned.
 */
import { refused, understood } from '../results';
import { isMention, mentioned, tokenize } from '../tokens';
import type { ReadResult, SlashEnv, SlashPerson } from '../types';
import type { TextArgs } from './plain';

export type TopicArgs = TextArgs;

export function readTopic(rest: string): ReadResult<TopicArgs> {
  const text = rest.trim();
  if (!text) return refused("What's it about? /topic Launch planning");
  return text.length > 80 ? refused('A topic is up to 80 characters.') : understood({ text });
}

export type RenameArgs = TextArgs;

/** "#Launch Planning" becomes "launch-planning". */
export function readRename(rest: string): ReadResult<RenameArgs> {
  // A run of spaces becomes one dash, so "#Launch  Planning" has no double dash.
  const text = rest.trim().toLowerCase().replace(/^#/, '').replace(/\s+/g, '-');
  if (!text) return refused('To what? /rename launch-planning');
  if (!/^[a-z0-9][a-z0-9-]{0,39}$/.test(text)) {
    return refused('Room names are lowercase letters, numbers and dashes, up to 40.');
  }
  return understood({ text });
}

/** At least one person or agent. */
export interface InviteArgs {
  people: SlashPerson[];
  agents: SlashPerson[];
}

export function readInvite(rest: string, env: SlashEnv): ReadResult<InviteArgs> {
  const invited = new Set<SlashPerson>();
  for (const token of tokenize(rest)) {
    if (!isMention(token)) return refused('Name people with @: /invite @maya @tomas');
    const person = mentioned(token, env);
    if (!person.ok) return person;
    const { handle, kind } = person.value;
    if (kind === 'agent' && !env.privateRoom) {
      return refused(`@${handle} is an agent: agents don't join rooms, they're mentioned.`);
    }
    invited.add(person.value);
  }
  if (!invited.size) return refused('Who? /invite @maya @tomas');
  const all = [...invited];
  return understood({
    people: all.filter(({ kind }) => kind === 'human'),
    agents: all.filter(({ kind }) => kind === 'agent'),
  });
}
