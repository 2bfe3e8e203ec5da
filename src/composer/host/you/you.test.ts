/*
 * Types whole command lines at a made-up place and compares three things: the outcome, the exact
 * requests in their order, and the sentences the person reads. Requests are matched as text, JSON
 * body included, so even a new order of fields in a body makes a test fail. Answers are set by
 * method and path and can be replaced midway, which is how the tests play a server that fails
 * first and works later, or the other way round.
 */
import { message } from '#/core/workspace/fixtures';
import { me, openPlace, stopClock } from '../testing';

// The times expected below fit a clock that stands at Wednesday, 15 October 2025, 14:00: `1h` ends
// at 15:00, "tomorrow" is the 16th, "Fri" the 17th and "Mon" the 20th.
beforeEach(stopClock);

/**
 * Months count from zero, so 9 is October. The date is built in local time and then written as
 * UTC, so the expectations hold in whatever time zone the tests run.
 */
const at = (day: number, hour: number, minute = 0) => new Date(2025, 9, day, hour, minute).toISOString();
const todo = { id: 't1', title: 'Send it' };
/**
 * Markdown and a line break are in the body on purpose: the to-do made from it must be titled "The
 * invoice is late".
 */
const root = message('root', 1, { roomId: 'design', body: 'The **invoice** is\nlate' });

test.each<{ line: string; inThread?: boolean; calls: string[]; says: string }>([
  {
    line: '/todo Send the invoice Fri',
    calls: [
      `POST /api/todos {"title":"Send the invoice","roomId":"design","dueAt":"${at(17, 23)}","allDay":true}`,
    ],
    says: 'Added “Send the invoice”, due Fri.',
  },
  {
    line: '/todo @maya Send the invoice tomorrow 5pm',
    calls: [
      `POST /api/todos {"title":"Send the invoice","roomId":"design","dueAt":"${at(16, 17)}","allDay":false,"assigneeId":"maya"}`,
    ],
    says: 'Added “Send the invoice” for Maya Stone, due tomorrow 17:00.',
  },
  {
    line: '/todo @scout',
    inThread: true,
    calls: [
      'POST /api/todos {"title":"The invoice is late","sourceMessageId":"root","roomId":"design"}',
      'POST /api/todos/t1/handoff {"agentId":"scout","report":"thread","finish":"review"}',
      'GET /api/todos',
    ],
    says: 'Added “The invoice is late” and handed to scout.',
  },
  {
    line: '/remind me tomorrow 9am to call the bank',
    calls: [`POST /api/todos {"title":"call the bank","remindAt":"${at(16, 9)}"}`],
    says: "I'll remind you tomorrow 09:00: “call the bank”.",
  },
  {
    line: '/remind @maya Fri to send the slides',
    calls: [`POST /api/todos {"title":"send the slides","remindAt":"${at(17, 9)}","assigneeId":"maya"}`],
    says: 'Maya Stone gets a reminder Fri 09:00: “send the slides”.',
  },
])('$line', async ({ line, inThread, calls, says }) => {
  const place = await openPlace({
    root: inThread ? root : undefined,
    answers: {
      'POST /api/todos': todo,
      'POST /api/todos/t1/handoff': { todo },
      'GET /api/todos': { todos: [todo] },
    },
  });
  expect(await place.type(line)).toEqual({ kind: 'done' });
  expect(place.calls).toEqual(calls);
  expect(place.said).toEqual([says]);
});

test.each([
  ['/todo', 'Write the to-do: /todo Send the invoice Fri'],
  ['/remind @scout Fri to look', "Agents don't get reminders. To give scout work, use /todo … @scout."],
  ['/dnd off', "Do not disturb isn't on."],
])('%s is refused without a call', async (line, message) => {
  const place = await openPlace();
  expect(await place.type(line)).toEqual({ kind: 'error', message });
  expect(place.calls).toEqual([]);
});

// Three tries of one line. The first creates the to-do but the handoff is refused; the second
// hands over that same to-do; the third starts afresh.
test('a to-do that its agent did not get is the same one at the next try, due as typed then', async () => {
  const made = { ...todo, ownerId: 'ana', status: 'open', updatedAt: at(15, 14) };
  const place = await openPlace({
    answers: {
      'POST /api/todos': made,
      'GET /api/todos': { todos: [made] },
      'PATCH /api/todos/t1': made,
      'POST /api/todos/t1/handoff': { refused: 503, error: 'The server is resting.' },
    },
  });
  const line = '/todo Send it in 2 hours @scout';
  expect(await place.type(line)).toMatchObject({ message: 'The server is resting.' });
  place.answer('POST /api/todos/t1/handoff', { todo: made });
  // One minute later "in 2 hours" means 16:01 instead of 16:00, so the to-do that is used again
  // needs its due time patched.
  jest.setSystemTime(new Date(2025, 9, 15, 14, 1));
  expect(await place.type(line)).toEqual({ kind: 'done' });
  expect(place.calls).toContain(`PATCH /api/todos/t1 {"dueAt":"${at(15, 16, 1)}"}`);
  // That to-do has its agent: the same line typed once more means another to-do.
  expect(await place.type(line)).toEqual({ kind: 'done' });

  const count = (call: string) => place.calls.filter((one) => one.startsWith(call)).length;
  // The brace in the first pattern keeps the handoff requests out of that count. Two to-dos were
  // created, by the first and third tries, while each of the three tries asked for a handoff.
  expect([count('POST /api/todos {'), count('POST /api/todos/t1/handoff')]).toEqual([2, 3]);
});

// The handoff request fails with 502, yet the list of to-dos shows scout on it. That list decides,
// so the command counts as done.
test('an agent that got its to-do although no answer came is at it', async () => {
  const made = { ...todo, ownerId: 'ana', status: 'open', updatedAt: at(15, 14) };
  const place = await openPlace({
    answers: {
      'POST /api/todos': made,
      'GET /api/todos': { todos: [{ ...made, agent: { memberId: 'scout' } }] },
      'POST /api/todos/t1/handoff': { refused: 502, error: 'No answer.' },
    },
  });
  expect(await place.type('/todo Send it @scout')).toEqual({ kind: 'done' });
});

/**
 * The status before each command, which Undo has to bring back.
 */
const lunch = { emoji: '🥪', text: 'Lunch', expiresAt: null };
const quiet = (until: string) => ({ emoji: '🔕', text: 'Do not disturb', expiresAt: until });

test.each([
  [
    '/status 🗓️ In a meeting until 3pm',
    { emoji: '🗓️', text: 'In a meeting', expiresAt: at(15, 15) },
    'Status set until today 15:00.',
  ],
  ['/status Thinking', { emoji: '', text: 'Thinking', expiresAt: null }, 'Status set.'],
  ['/status clear', null, 'Status cleared.'],
  ['/dnd 1h', quiet(at(15, 15)), 'Do not disturb until today 15:00: no notifications on any device.'],
])('%s can be undone, and says so when it can not', async (line, status, says) => {
  const place = await openPlace({ members: [{ ...me, status: lunch }] });
  place.answer('PATCH /api/me', { member: { ...me, status } });
  expect(await place.type(line)).toEqual({ kind: 'done' });
  // The last entry isn't a request to the server: it notes that the own record was loaded anew
  // after the change.
  expect(place.calls).toEqual([`PATCH /api/me ${JSON.stringify({ status })}`, 'the own record again']);
  expect(place.workspace().me.status).toEqual(status);

  // From here on the server refuses, so Undo sends the old status but fails. The failure must be
  // told, and it stands after the first sentence with "! " in front.
  place.answer('PATCH /api/me', { refused: 503, error: 'The server is resting.' });
  await place.press('Undo');
  expect(place.calls.at(-1)).toBe(`PATCH /api/me ${JSON.stringify({ status: lunch })}`);
  expect(place.said).toEqual([says, '! The server is resting.']);
});

describe('/away until Mon', () => {
  const until = at(20, 0);
  const away = { 'POST /api/away': { period: { id: 'p1' } } };
  const none = { 'POST /api/away': { period: null } };
  const old = { 'POST /api/away': { refused: 404, error: 'Not found' } };
  const standIn = { 'GET /api/stand-ins/mine': { agentId: 'echo' } };
  const noStandIn = { 'GET /api/stand-ins/mine': null };

  test.each([
    ['a stand-in', { ...away, ...standIn }, 'Your stand-in covers for you until then.'],
    [
      'a stand-in that is off',
      { ...none, ...standIn },
      'Your stand-in is switched off: turn it on in the desktop app.',
    ],
    [
      'none',
      { ...none, ...noStandIn },
      "A stand-in can reply for you while you're away: set one up in the desktop app.",
    ],
  ])('with %s', async (_, answers, says) => {
    const place = await openPlace({ answers });
    await place.type('/away until Mon "Back soon"');
    // Just the first request is compared here, as others follow it. The quoted words of the line
    // become the note.
    expect(place.calls[0]).toBe(`POST /api/away {"until":"${until}","note":"Back soon"}`);
    expect(place.said).toEqual([`Away until Mon. ${says}`]);
  });

  test('sets a status on a server that knows no absences', async () => {
    const place = await openPlace({ answers: { ...old, ...noStandIn, 'PATCH /api/me': { member: me } } });
    await place.type('/away until Mon');
    // After the 404, the second request sets a plain status instead, which expires at the same
    // moment as the absence would.
    expect(place.calls[1]).toBe(
      `PATCH /api/me {"status":{"emoji":"🌴","text":"Away until Mon","expiresAt":"${until}"}}`,
    );
  });

  test('ends with its undo, even when the stand-in could not be looked up at first', async () => {
    const answers = { ...away, 'GET /api/stand-ins/mine': { refused: 500, error: 'Later.' } };
    const place = await openPlace({ answers });
    await place.type('/away until Mon');
    place.answer('GET /api/stand-ins/mine', { agentId: 'echo' });
    place.answer('PATCH /api/me', { member: me });
    await place.press('Undo');
    expect(place.calls).toContain('PATCH /api/me {"status":null}');
    expect(place.calls).toContain('POST /api/stand-ins/echo/periods/p1/end {}');
    // Neither the failed lookup nor the undo adds a sentence to the one that the command itself
    // gave.
    expect(place.said).toHaveLength(1);
  });
});
