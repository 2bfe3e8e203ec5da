import { type Filter, NO_FILTER } from '../rules/filter';
import { type TeamFilter, WHOLE_TEAM } from './scopeTasks';

/** What the person has chosen to see. It stays from one scope to the next. */
export interface Choices {
  yours: Filter;
  team: TeamFilter;
  /** Whether done tasks are listed. */
  done: boolean;
  /** The day that the calendar shows. Without one that is today, also after a night. */
  day?: Date;
}

export function firstChoices(): Choices {
  return { yours: NO_FILTER, team: WHOLE_TEAM, done: false };
}
