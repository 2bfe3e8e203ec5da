import { type RoomRef, roomOptions, roomQuery } from '#/core/text/rooms';
import type { RoomMentionPeople } from '../roomMentions';
import { findCommand, type MenuRow, menu } from '../slash/commands';
import { typingCommand } from '../slash/typedLine';
import type { SlashCommand } from '../slash/types';
import type { Mentionables, SlashHost } from '../types';
import { type MentionOptions, mentionOptions, mentionQuery } from './mentions';

export type Suggestions =
  | { kind: 'commands'; rows: MenuRow[] }
  | { kind: 'rooms'; rooms: RoomRef[] }
  | { kind: 'mentions'; options: MentionOptions };

interface SuggestionsInput {
  text: string;
  cursor: number;
  disabled: boolean;
  members: Mentionables;
  everyone: RoomMentionPeople | undefined;
  rooms: RoomRef[] | undefined;
  slash: SlashHost | undefined;
}

interface SuggestionsNow {
  /** What to choose from at the cursor. */
  suggestions: Suggestions | null;
  /** A command's name or its arguments are being typed. */
  inCommand: boolean;
  /** The command whose arguments are being typed. */
  command: SlashCommand | undefined;
}

/**
 * What the person can choose at the cursor. It is a hook for the compiler's sake, which then has it work out
 * again only what a key has changed.
 */
export function useSuggestions(input: SuggestionsInput): SuggestionsNow {
  const { text, cursor, disabled, members, everyone, rooms, slash } = input;
  const typed = slash && !disabled ? typingCommand(text) : null;
  const name = typed?.name;
  const naming = typed !== null && typed.args === undefined;
  const rows = slash && naming ? menu(slash.commands, typed.name, slash.context) : [];
  const command = slash && name && !naming ? findCommand(slash.commands, name) : undefined;

  const mention = disabled ? null : mentionQuery(text, cursor);
  const options = mention === null ? null : mentionOptions(mention, members, everyone);
  const room = disabled || mention !== null ? null : roomQuery(text, cursor);
  const found = rooms && room !== null ? roomOptions(rooms, room) : [];

  const suggest = (): Suggestions | null => {
    if (rows.length > 0) return { kind: 'commands', rows };
    if (found.length > 0) return { kind: 'rooms', rooms: found };
    if (options && (options.room || options.agents.length > 0 || options.people.length > 0))
      return { kind: 'mentions', options };
    return null;
  };
  return { suggestions: suggest(), inCommand: typed !== null, command };
}
