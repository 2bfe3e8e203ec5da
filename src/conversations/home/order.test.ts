/*
 * Checks that direct messages are ordered by last activity, and that one order function keeps
 * giving right answers as its input changes between calls.
 */
import type { LatestPreview } from '#/core/records/conversations';
import { minute, room } from '#/core/workspace/fixtures';
import { mapById, mapOf, put } from '#/core/workspace/recordMap';
import { directOrder } from './order';

test('the conversation written in last comes first; without a message it counts from its beginning', () => {
  const order = directOrder();
  const at = (createdAt: string) => ({ createdAt }) as LatestPreview;
  const direct = (id: string, createdAt?: string) => room(id, { kind: 'dm', createdAt });
  // “silent” has a beginning but no message, “old” and “new” have messages but no beginning, and
  // “room” must not appear.
  const conversations = mapById([direct('old'), direct('silent', minute(5)), direct('new'), room('room')]);
  const latest = mapOf([
    ['old', { ...at(minute(1)), roomId: 'old' }],
    ['new', { ...at(minute(9)), roomId: 'new' }],
  ]);
  // The times compared are 9, 5 and 1.
  expect(order(conversations, latest)).toEqual(['new', 'silent', 'old']);
  const later = put(latest, 'old', { ...at(minute(10)), roomId: 'old' });
  expect(order(conversations, later)).toEqual(['old', 'new', 'silent']);
  // An archived conversation drops out, though its newest message is still in the map.
  expect(
    order(put(conversations, 'new', room('new', { kind: 'dm', archivedAt: minute(11) })), later),
  ).toEqual(['old', 'silent']);
});
