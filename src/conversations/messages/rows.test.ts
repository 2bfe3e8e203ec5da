/*
 * Checks what `buildRows` makes of short message lists: day labels, messages grouped under one
 * author line, the replies row of a thread and pending messages. `build` flattens the rows to
 * strings, in which a leading `+` marks a grouped message, so that a case compares a whole list at
 * once. Times are offsets from one fixed noon and `now` is passed in, so the labels don't depend
 * on the day of the run.
 */
import type { MessageRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import { message, run } from '#/core/workspace/fixtures';
import { buildRows, type RowOptions } from './rows';

/**
 * Made from local parts, as `buildRows` splits days at local midnight. Noon keeps small offsets on
 * either side within the same day.
 */
const NOON = new Date(2025, 2, 12, 12).getTime();
const now = new Date(NOON + 3_600_000);

/** `at` in milliseconds past noon. */
const post = (id: string, at: number, fields: Partial<MessageRecord> = {}) =>
  message(id, 0, { createdAt: new Date(NOON + at).toISOString(), ...fields });

/**
 * A room without runs unless `options` says otherwise.
 */
const build = (messages: MessageRecord[], options: Partial<RowOptions> = {}) =>
  buildRows(messages, { inRoom: true, runs: new Map(), now, ...options }).map((row) => {
    // The label stands in for the key here, which would carry the date and the message's id.
    if (row.kind === 'day') return row.label;
    if (row.kind === 'replies') return `${row.count} replies`;
    return row.kind === 'message' && row.grouped ? `+${row.key}` : row.key;
  });

const first = post('a', 0);
const bot = (id: string) => ({ authorMemberId: null, bot: { id, name: id } });
/**
 * The member id is null for everyone who left, so only name and handle can tell two of them apart.
 */
const former = (displayName: string, handle: string) => ({
  authorMemberId: null,
  formerAuthor: { displayName, handle },
});

// The window is exclusive: 299,999 ms after the message above still groups, 300,000 doesn't. A
// message stamped earlier gives a negative gap, -5000, which is below the limit too.
test.each<[string, MessageRecord, MessageRecord, boolean]>([
  ['just inside five minutes', first, post('b', 299_999), true],
  ['five minutes later', first, post('b', 300_000), false],
  ['stamped before the one above', first, post('b', -5000), true],
  ['someone else', first, post('b', 1, { authorMemberId: 'ana' }), false],
  ['under a message with replies', post('a', 0, { replyCount: 1 }), post('b', 1), false],
  ['the same relay', post('a', 0, bot('x')), post('b', 1, bot('x')), true],
  ['another relay', post('a', 0, bot('x')), post('b', 1, bot('y')), false],
  ['the same former member', post('a', 0, former('Al', 'al')), post('b', 1, former('Al', 'al')), true],
  ['a namesake who left too', post('a', 0, former('Al', 'al')), post('b', 1, former('Al', 'al2')), false],
  ['a stand-in after the person', first, post('b', 1, { standIn: { forMemberId: 'ben' } }), false],
  ['a kind that only newer servers know', first, post('b', 1, { kind: 'recap' as 'message' }), true],
])('a message goes on in the same voice or not: %s', (_, above, below, grouped) =>
  expect(build([above, below])).toEqual(['Today', 'a', grouped ? '+b' : 'b']),
);

test('a day and a system message begin anew', () => {
  // Twelve hours past noon is midnight, so `a` is sent at 23:59 and `b` at the very first moment
  // of the next day.
  const night = 12 * 3_600_000;
  const messages = [
    post('a', night - 60_000),
    post('b', night),
    post('joined', night + 1, { kind: 'system' }),
    post('c', night + 2),
  ];
  // `c` comes 2 ms after `b` from the same author, but the system message between them cleared
  // what it could join.
  expect(build(messages, { now: new Date(NOON + night + 60_000) })).toEqual([
    'Yesterday',
    'a',
    'Today',
    'b',
    'joined',
    'c',
  ]);
});

test.each<[string, Partial<RowOptions>, Partial<Run>, boolean]>([
  ['in a room', { inRoom: true }, { threadRootId: 'a', triggerMessageId: 'reply' }, false],
  ['in a chat with an agent', { inRoom: false, tickets: true }, { triggerMessageId: 'a' }, false],
  ['in a past chat', { inRoom: false }, { triggerMessageId: 'a' }, true],
])('nothing joins a message whose agent work is unfinished: %s', (_, options, place, grouped) => {
  // The same run twice, differing only in status: a failed run counts as unfinished, since only
  // `succeeded` releases the message.
  const runs = (status: 'failed' | 'succeeded') => new Map([['r', run('r', { ...place, status })]]);
  const messages = [first, post('b', 1)];
  expect(build(messages, { ...options, runs: runs('failed') }).at(-1)).toBe(grouped ? '+b' : 'b');
  expect(build(messages, { ...options, runs: runs('succeeded') }).at(-1)).toBe('+b');
});

// `b` has the root's author and comes 1 ms later, yet gets its own author line, because the
// replies row stands between. The count is the four messages less the root.
test('a thread counts its replies under the root, which nothing joins', () => {
  const replies = [post('b', 1), post('c', 2), post('d', 3, { authorMemberId: 'ana' })];
  expect(build([first, ...replies], { inRoom: false, thread: true })).toEqual([
    'Today',
    'a',
    '3 replies',
    'b',
    '+c',
    'd',
  ]);
});

test('messages on their way come last, also in an empty conversation', () => {
  const pending = ['p1', 'p2'].map((id) => ({
    id,
    body: id,
    fileNames: [],
    parentId: null,
    status: 'sending' as const,
  }));
  expect(build([], { pending })).toEqual(['p1', 'p2']);
  expect(build([first], { pending })).toEqual(['Today', 'a', 'p1', 'p2']);
});

// An unreadable date gives NaN, which fails both comparisons with the day's bounds, so no day row
// is made for it. `b` then opens the first day and can't join what is above.
test('a message without a readable time still has its row', () => {
  const broken = { ...first, createdAt: undefined } as unknown as MessageRecord;
  expect(build([broken, post('b', 1)])).toEqual(['a', 'Today', 'b']);
});
