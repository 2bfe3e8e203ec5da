/*
 * Checks the pure inbox rules without rendering anything: the sums on chips and badge, the line
 * that says why an item is there, day headings, reminder times and the place of a message. The
 * time rules take "now" as an argument, so fixed local dates make the results repeatable.
 */
import type { InboxItem } from '#/core/records/inbox';
import { message } from '#/core/workspace/fixtures';
import { badgeCount, grouped, placeLine, reasonLine, reminderPresets, TABS, tabCount } from './inboxRules';

const item = (fields: Partial<InboxItem>, written = {}): InboxItem => ({
  message: message('m', 0, written),
  reasons: [],
  unread: true,
  saved: false,
  where: 'somewhere',
  ...fields,
});

// The agents chip is 4 + 10 + 20 + 40 = 74. The badge is 9 + 10 + 20 = 39 without the to-dos, and
// still 30 when the counts are null.
test('chips and badge are different sums, and chips say nothing before the counts are known', () => {
  const counts = { all: 9, me: 1, threads: 2, saved: 3, agents: 4 };
  const needs = { approvals: 10, permissions: 20, todos: 40 };
  const chips = (known: typeof counts | null) => TABS.map(({ id }) => tabCount(id, known, needs));
  expect(chips(counts)).toEqual([9, 1, 9, 2, 3, 74]);
  expect(chips(null)).toEqual([0, 0, 0, 0, 0, 0]);
  expect([badgeCount(counts, needs), badgeCount(null, needs)]).toEqual([39, 30]);
});

// Only the first reason decides, an update goes before any reason, and an empty list reads as a
// thread reply. The last row casts an unknown reason past the type to reach the default branch.
test.each<[string, Partial<InboxItem>, object, boolean?]>([
  ['posted an update', { relayUpdate: true, reasons: ['mention'] }, {}],
  ['posted an update in a thread', { relayUpdate: true }, { parentId: 'root' }],
  ['mentioned you', { reasons: ['mention', 'dm'] }, {}],
  ['mentioned the room in a thread', { reasons: ['mention'] }, { parentId: 'root', roomMention: true }],
  ['replied in a thread', { reasons: ['dm'] }, { parentId: 'root' }, true],
  ['wrote to you', { reasons: ['dm'] }, {}, true],
  ['sent you a message', { reasons: ['dm'] }, {}],
  ['answered you', { reasons: ['agent'] }, { parentId: 'root' }, true],
  ['replied in a thread', {}, {}],
  ['', { reasons: ['newer' as 'dm'] }, {}],
])('why something is in the inbox: %s', (line, fields, written, isAgent = false) => {
  expect(reasonLine(item(fields, written), isAgent)).toBe(line);
});

test('a day heads its items once, counted back from today', () => {
  // Ten past midnight shows that calendar days count, not hours: 23:50 is only twenty minutes
  // back, yet it is yesterday. The 4th is six days back and still this week; the 3rd is seven and
  // falls under "Earlier". A time later today also counts as today.
  const now = new Date(2027, 2, 10, 0, 10);
  const times = [
    new Date(2027, 2, 10, 3),
    new Date(2027, 2, 10),
    new Date(2027, 2, 9, 23, 50),
    new Date(2027, 2, 5, 12),
    new Date(2027, 2, 4, 12),
    new Date(2027, 2, 3, 23),
  ];
  const items = times.map((time) => item({}, { createdAt: time.toISOString() }));
  expect(grouped(items, now).map(({ label }) => label)).toEqual([
    'Today',
    null,
    'Yesterday',
    'Earlier this week',
    null,
    'Earlier',
  ]);
});

// On a Sunday the next Monday is (8 - 0) % 7 = 1 day off, the same as tomorrow. On a Monday the
// remainder is 0, so 7 takes its place.
test.each([
  ['a Sunday', new Date(2027, 2, 14, 22), 15],
  ['a Monday', new Date(2027, 2, 15, 8), 22],
  ['a Saturday', new Date(2027, 2, 13, 8), 15],
])('reminders on %s', (_, now, monday) => {
  const at = reminderPresets(now).map((preset) => preset.at);
  expect(at.slice(0, 3).map((time) => (time.getTime() - now.getTime()) / 60_000)).toEqual([20, 60, 180]);
  expect(at.slice(3)).toEqual([new Date(2027, 2, now.getDate() + 1, 9), new Date(2027, 2, monday, 9)]);
});

test('the place of a message', () => {
  const place = (fields: object) =>
    placeLine({ kind: 'room', name: 'general', memberIds: ['a', 'b'], ...fields }, 'far away', () => 'Scout');
  expect(place({ private: true })).toEqual({ text: '#general', locked: true });
  expect(place({ kind: 'agent', private: true })).toEqual({ text: 'your chat with Scout', locked: false });
  expect(place({ kind: 'dm' }).text).toBe('');
  expect(place({ kind: 'dm', memberIds: ['a', 'b', 'c'] }).text).toBe('a group message');
  expect(placeLine(undefined, 'far away', () => '').text).toBe('far away');
});
