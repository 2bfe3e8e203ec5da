/*
 * Types message and room commands into a test place and checks the requests, what is said and the
 * buttons offered. The first table covers changes with a way back, including an Undo that the
 * server refuses. Further tests cover refusals that must send nothing, inviting, leaving and
 * exporting. The clock is stopped before each test, so dates written in words and ids made from
 * the time come out the same on every run.
 */
import { agent, message, person, room } from '#/core/workspace/fixtures';
import { takeLeaving } from '#/core/workspace/leaving';
import { maya, openPlace, scout, stopClock } from '../testing';

/**
 * Resolves to `true`, which `carryExport` takes as shared, so no button to save the file is
 * offered.
 */
const mockShared = jest.fn((_: unknown) => Promise.resolve(true));
// Jest moves this call above the imports. The arrow function looks up `mockShared` only when
// something is shared, by which time it exists; the `mock` prefix is what lets the factory refer
// to it.
jest.mock('#/files/shareOut', () => ({ shareOut: (file: unknown) => mockShared(file) }));

beforeEach(stopClock);

/**
 * The topic and the level matter: they are the values that the Undo cases below expect to be sent
 * back.
 */
const design = room('design', { memberIds: ['ana', 'maya'], topic: 'Colours', notify: 'mentions' });
const hidden = room('lab', { memberIds: ['ana', 'maya'], private: true });
const root = message('root', 1, { roomId: 'design' });
/**
 * Months count from zero, so 9 is October. With no hour given it is midnight local time, turned
 * into the UTC text that the request carries.
 */
const monday = new Date(2025, 9, 13).toISOString();
const friday = new Date(2025, 9, 17, 17).toISOString();

describe('is done, undone, and says when it could not be undone', () => {
  test.each<{ line: string; call: string; sent: object; says: string; undo: string; answer?: object }>([
    {
      line: '/mute',
      call: 'PUT /api/rooms/design/notify',
      sent: { notify: 'off' },
      says: 'Muted #design.',
      undo: 'PUT /api/rooms/design/notify {"notify":"mentions"}',
    },
    {
      line: '/notify all',
      call: 'PUT /api/rooms/design/notify',
      sent: { notify: 'all' },
      says: "You'll hear about every message in #design.",
      undo: 'PUT /api/rooms/design/notify {"notify":"mentions"}',
    },
    {
      line: '/schedule Weekly notes are up on Fri 5pm',
      call: 'POST /api/scheduled',
      sent: { roomId: 'design', parentId: null, body: 'Weekly notes are up', sendAt: friday },
      answer: { id: 's1' },
      says: 'Scheduled for Fri 17:00.',
      undo: 'DELETE /api/scheduled/s1',
    },
    {
      line: '/topic Launch planning',
      call: 'PATCH /api/rooms/design',
      sent: { topic: 'Launch planning' },
      says: 'Topic set.',
      undo: 'PATCH /api/rooms/design {"topic":"Colours"}',
    },
    {
      line: '/rename Launch',
      call: 'PATCH /api/rooms/design',
      sent: { name: 'launch' },
      answer: { id: 'design' },
      says: 'Renamed to #launch.',
      undo: 'PATCH /api/rooms/design {"name":"design"}',
    },
    {
      line: '/pin',
      call: 'POST /api/messages/m1/pin',
      sent: {},
      says: 'Pinned.',
      undo: 'DELETE /api/messages/m1/pin',
    },
  ])('$line', async ({ line, call, sent, answer, says, undo }) => {
    // Unless a case brings its own answer, the server replies with the room as changed by what was
    // sent.
    const place = await openPlace({
      conversation: design,
      answers: { [call]: answer ?? { ...design, ...sent } },
    });
    expect(await place.type(line)).toEqual({ kind: 'done' });
    // Compares the whole list, so a second request would fail the test as well.
    expect(place.calls).toEqual([`${call} ${JSON.stringify(sent)}`]);

    // Cuts the body off, leaving method and path; a DELETE has no body and stays whole. It is set
    // only after the line has run, since for `/mute` the Undo uses the same route and the command
    // itself would be refused.
    place.answer(undo.split(' {')[0] ?? '', { refused: 403, error: 'Not any more.' });
    await place.press('Undo');
    expect(place.calls.at(-1)).toBe(undo);
    // The leading "! " marks what was said as an error. The refused Undo must be reported and not
    // pass in silence.
    expect(place.said).toEqual([says, '! Not any more.']);
  });
});

// The room is at mentions already, so `/unmute` still sends and says its level, but Undo would
// change nothing and isn't offered.
test('a level that was set already has no way back', async () => {
  const place = await openPlace({ conversation: design, answers: { 'PUT /api/rooms/design/notify': {} } });
  await place.type('/unmute');
  expect(place.said).toEqual(["You'll hear about mentions in #design."]);
  await expect(place.press('Undo')).rejects.toThrow('no button');
});

// The `setting` overrides how the place is opened, for instance with no messages or with the
// newest one pinned already.
test.each([
  ['/pin', { messages: [] }, "There's no message here to pin yet."],
  ['/pin', { messages: [message('m1', 1, { pinned: true })] }, "That one's already pinned."],
  ['/export thread', {}, 'Open a thread to export it, or use /export room.'],
  ['/invite @maya', {}, 'Maya Stone is already here.'],
  ['/invite @maya @ana', {}, "They're all here already."],
])('%s is refused without a call', async (line, setting, reason) => {
  const place = await openPlace({ conversation: design, ...setting });
  expect(await place.type(line)).toEqual({ kind: 'error', message: reason });
  expect(place.calls).toEqual([]);
});

test('people join at once, and agents once it is said how much they may read', async () => {
  const builder = agent('builder');
  const tom = person('tom', { displayName: 'Tom Reed' });
  const place = await openPlace({
    conversation: hidden,
    members: [maya, tom, scout, builder],
    answers: {
      'POST /api/rooms/lab/members': { id: 'lab' },
      'POST /api/rooms/lab/agents': { ...hidden, agents: [{ memberId: 'scout' }, { memberId: 'builder' }] },
    },
  });
  // Maya is in the room already, so the request names just Tom. Scout and builder wait for the
  // choice.
  const asked = await place.type('/invite @maya @tom @scout @builder');
  expect(place.said).toEqual(['Added Tom to #lab.']);
  // Narrows the type so that `title`, `note` and `choose` can be used, and fails clearly if no
  // question came.
  if (asked.kind !== 'pick') throw new Error('Nothing to pick');
  expect(asked.title).toBe('What can scout and builder read?');
  expect(asked.note).toBe('#lab is private: they read only from where you choose.');

  await asked.choose('all');
  // Checks the order too: people first, then one request per agent, all with the chosen scope.
  expect(place.calls).toEqual([
    'POST /api/rooms/lab/members {"memberIds":["tom"]}',
    'POST /api/rooms/lab/agents {"agentId":"scout","scope":"all"}',
    'POST /api/rooms/lab/agents {"agentId":"builder","scope":"all"}',
  ]);
  expect(place.said.at(-1)).toBe('scout and builder joined #lab.');
  // The answers of the server have to end up in the workspace's own record of the room, not just
  // in the message.
  expect(place.workspace().state.conversations.get('lab')?.agents).toHaveLength(2);
});

test('a room is left after a warning, and not when the server keeps the person', async () => {
  const place = await openPlace({
    conversation: hidden,
    answers: { 'POST /api/rooms/lab/leave': { refused: 409, error: 'You own this room.' } },
  });
  const asked = await place.type('/leave');
  if (asked.kind !== 'confirm') throw new Error('Nothing to confirm');
  expect(asked.text).toBe("Leave #lab? It's private: someone in it has to add you back.");
  expect(await asked.confirm()).toEqual({ kind: 'error', message: 'You own this room.' });
  // After a refusal no mark of leaving may remain, or the room would count as left while the
  // person is still in it.
  expect(takeLeaving('lab')).toBeUndefined();

  place.answer('POST /api/rooms/lab/leave', {});
  // The same `confirm` is run again once the server agrees, so a failed attempt must not use it
  // up.
  expect(await asked.confirm()).toEqual({ kind: 'done' });
  expect(takeLeaving('lab')).toBe('left');
});

// Without a scope the export follows what is on screen: the thread if one is open, else the room.
// With `room` the open thread is ignored.
test.each([
  ['/export', undefined, { threadRootId: null, since: null }],
  ['/export', root, { threadRootId: 'root', since: null }],
  ['/export room since Mon', root, { threadRootId: null, since: monday }],
])('%s hands over a file', async (line, thread, sent) => {
  const file = { filename: 'design.md', url: 'https://atlas.example/x', messages: 1 };
  const place = await openPlace({
    conversation: design,
    root: thread,
    answers: { 'POST /api/rooms/design/export': file },
  });
  await place.type(line);
  expect(place.calls).toEqual([`POST /api/rooms/design/export ${JSON.stringify(sent)}`]);
  expect(place.said).toEqual(['Exported 1 message as design.md.']);
  // What was shared is a promise of the file, hence the inner `await`. The id can be compared
  // exactly because the clock stands still.
  expect(await mockShared.mock.lastCall?.[0]).toEqual({
    id: `export-${Date.now()}`,
    name: file.filename,
    url: file.url,
    contentType: 'text/markdown',
  });
});
