import type { Recurrence } from '#/core/records/work';
import type { ClockTime } from './words';

export interface ParsedRecurrence {
  recurrence: Recurrence;
  /** Missing when the words named none. */
  time?: ClockTime;
  first: Date;
}
