import type { ParsedWhen } from '../times/when';
import type { SlashPerson } from '../types';

export interface TodoArgs {
  /** At most 500 characters. Empty: the thread's first message gives it. */
  title: string;
  /** Missing when it is for the user. */
  assignee?: SlashPerson;
  due?: ParsedWhen;
}

export interface RemindArgs {
  who: 'me' | SlashPerson;
  at: Date;
  what: string;
}
