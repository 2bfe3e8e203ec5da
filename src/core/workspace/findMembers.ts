import type { Member } from '../records/workspace';
import { createFinder } from '../text/finder';

/** People and agents by what they are called. */
export const findMembers = createFinder<Member>(({ displayName, handle }) => [displayName, handle]);
