/*
 * Fills one member's list with three messages: one with a reminder, one without, one already done.
 * The messages are named by id and must have been posted before.
 */
import { keepSaved } from '../inbox/saved';
import type { Space } from '../state/space';
import { momentOf } from './talkScript';

/** What Ana keeps for later, and what she is done with. */
export function seedSaved(space: Space): void {
  const at = (time: string, workdaysAgo = 0) => momentOf(space.world.clock.now(), workdaysAgo, time);
  const tomorrow = new Date(space.world.clock.now());
  // Rolls over into the next month by itself on a last day.
  tomorrow.setDate(tomorrow.getDate() + 1);
  tomorrow.setHours(9, 0, 0, 0);
  keepSaved(space, 'member_ana', 'msg_school-class', {
    savedAt: at('-20m'),
    remindAt: tomorrow.toISOString(),
  });
  keepSaved(space, 'member_ana', 'msg_norvik-done', { savedAt: at('-4h') });
  keepSaved(space, 'member_ana', 'msg_wrong-day', { savedAt: at('11:20', 13), doneAt: at('09:15', 10) });
}
