import type { SlashPerson } from '../types';

export interface TopicArgs {
  text: string;
}

export interface RenameArgs {
  text: string;
}

/** At least one in all. */
export interface InviteArgs {
  people: SlashPerson[];
  agents: SlashPerson[];
}
