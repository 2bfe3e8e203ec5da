/*
 * Checks which record the own status is taken from; `toBe` also asks for the very same object, not
 * an equal copy.
 */
import { ownStatus } from './ownStatus';

const before = { emoji: '🚌', text: 'Commuting' };
const now = { emoji: '🔕', text: '' };

test.each([
  ['the member', { status: now }, { status: before }, now],
  ['nothing once it was cleared', { status: null }, { status: before }, null],
  ['the person, where members carry none', {}, { status: before }, before],
  ['nothing for an empty one', { status: { emoji: '', text: '' } }, {}, null],
])('the own status is that of %s', (_, me, user, expected) => expect(ownStatus(me, user)).toBe(expected));
