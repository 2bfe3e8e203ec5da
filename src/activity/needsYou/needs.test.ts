/*
 * Checks which agent answers and which offline computers are put before the person. The tests
 * build a workspace state from fixtures, pass it to freshReplies or waitedFor, and compare the ids
 * or counts that come back. Times are counted back from the present, because freshReplies is given
 * the current date.
 */
import type { Run } from '#/core/records/runs';
import type { Gateway } from '#/core/records/workspace';
import { message, person, room, run } from '#/core/workspace/fixtures';
import { mapById, mapOf } from '#/core/workspace/recordMap';
import { reduce } from '#/core/workspace/reducer';
import { initialState } from '#/core/workspace/state';
import { freshReplies, waitedFor } from './needs';

const me = person('ana');
/**
 * Fractions work too: 6.1 hours is six minutes past the six-hour limit for a fresh answer.
 */
const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();

/**
 * By default a run that freshReplies accepts: succeeded, replied to, asked for by ana and an hour
 * old. The state must also hold its room with something unread. A test overrides just the field it
 * is about.
 */
const answer = (id: string, more: Partial<Run> = {}) =>
  run(id, {
    roomId: 'news',
    status: 'succeeded',
    requestedBy: me.id,
    replyMessageId: `${id}-reply`,
    finishedAt: hoursAgo(1),
    ...more,
  });

test("shows the three newest answers that are fresh, the person's own and not read yet", () => {
  // The first four are out of order to show the sorting, and the fourth falls to the limit of
  // three. Each of the others fails one condition: age, a room without unread messages, an unknown
  // room, an ephemeral run, another requester, no reply. Those that finished just now would lead
  // the list if their filter let them through.
  const runs = [
    answer('third', { finishedAt: hoursAgo(3) }),
    answer('first', { finishedAt: hoursAgo(1) }),
    answer('fourth', { finishedAt: hoursAgo(5) }),
    answer('second', { finishedAt: hoursAgo(2) }),
    answer('old', { finishedAt: hoursAgo(6.1) }),
    answer('read', { roomId: 'quiet', finishedAt: hoursAgo(0) }),
    answer('left', { roomId: 'gone', finishedAt: hoursAgo(0) }),
    answer('private', { ephemeral: {}, finishedAt: hoursAgo(0) }),
    answer("ben's", { requestedBy: 'ben', finishedAt: hoursAgo(0) }),
    answer('silent', { replyMessageId: null, finishedAt: hoursAgo(0) }),
  ];
  const state = {
    ...initialState({ id: 'w1', name: 'Atlas' }, me),
    conversations: mapById([room('news', { unread: 1 }), room('quiet')]),
    runs: mapById(runs),
  };
  expect(freshReplies()({ state, me }, new Date()).map(({ id }) => id)).toEqual(['first', 'second', 'third']);
});

// The answer was written 2 hours ago and its run finished 1 hour ago. Reading up to 1.9 hours ago
// therefore covers it, and reading up to 3 hours ago doesn't. Without the message, the finish time
// is used instead: 1.9 hours ago lies before that, so the answer shows.
test.each<[string, boolean, { lastReadAt?: string; until?: string; held?: boolean; unread?: boolean }]>([
  ['the room was read up to the answer', false, { lastReadAt: hoursAgo(1.9) }],
  ['the room was read before it came', true, { lastReadAt: hoursAgo(3) }],
  ['its thread was read', false, { until: hoursAgo(1.9) }],
  ['its thread was read before it came', true, { until: hoursAgo(3) }],
  ['its thread was read, and marked as unread', true, { until: hoursAgo(1.9), unread: true }],
  // The run ended after the answer was written.
  ['the phone no longer knows when it was written', true, { lastReadAt: hoursAgo(1.9), held: false }],
])('once somebody writes after an answer, it is shown only if it is new: %s', (_, shown, known) => {
  const { lastReadAt, until, held = true, unread } = known;
  const written = message('answer-reply', 0, { roomId: 'news', parentId: 'root', createdAt: hoursAgo(2) });
  let state = {
    ...initialState({ id: 'w1', name: 'Atlas' }, me),
    conversations: mapById([room('news', { unread: 1, lastReadAt })]),
    replies: mapOf(held ? [['root', [written]]] : []),
    runs: mapById([answer('answer', { threadRootId: 'root' })]),
  };
  if (until) state = reduce(state, { type: 'thread-read', rootId: 'root', until });
  // Comes after the thread was read, since it has to take that mark back.
  if (unread) state = reduce(state, { type: 'left-unread', id: 'news', rootId: 'root' });
  expect(freshReplies()({ state, me }, new Date())).toHaveLength(Number(shown));
});

test("tells of the person's offline computers only while work waits for them", () => {
  const computer = (id: string, more: Partial<Gateway> = {}) => ({
    id,
    name: id,
    ownerMemberId: me.id,
    online: false,
    ...more,
  });
  const computers = [
    computer('busy'),
    computer('idle'),
    computer('online', { online: true }),
    computer("ben's", { ownerMemberId: 'ben' }),
  ];
  // The index serves as the id, so the two runs for busy stay apart in the map. The computer that
  // is online and ben's have queued runs as well, so only their own condition can drop them; idle
  // has nothing but a finished run.
  const runs = ['busy', 'busy', 'online', "ben's"].map((gatewayId, index) =>
    run(String(index), { status: 'queued', gatewayId }),
  );
  runs.push(run('done', { status: 'succeeded', gatewayId: 'idle' }));
  const waited = waitedFor(mapById(computers), mapById(runs), me.id);
  expect(waited.map((one) => [one.computer.id, one.runs])).toEqual([['busy', 2]]);
});
