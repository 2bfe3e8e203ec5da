import type { ParsedRecurrence } from '../times/recurrence';
import type { SlashPerson } from '../types';

export type EveryArgs =
  | { kind: 'list' }
  | { kind: 'stop'; which: string }
  | ({ kind: 'create'; agent: SlashPerson; task: string } & ParsedRecurrence);
