/*
 * Types slash commands about agents into a place with prepared server answers, then checks the
 * outcome, the requests in `place.calls` and the notices in `place.said`. Answers are found by
 * method and path, and one with `refused` makes that request fail with the given status and
 * message. Tables cover commands that finish, can be undone or are refused; the groups after them
 * cover choices among runs, requests and past conversations. The clock is stopped before each
 * test, because many expected requests hold times worked out from now.
 */
import { agent, message, room, run } from '#/core/workspace/fixtures';
import { goneOn } from '#/ui/goingOn';
import { maya, openPlace, scout, stopClock } from '../testing';

beforeEach(stopClock);

type Setting = Parameters<typeof openPlace>[0];

/**
 * Months count from zero, so 9 is October. The rows treat Wednesday the 15th as today: "since 9am"
 * gives `at(15, 9)`, while "mon, wed, fri at 8:30" first falls on Friday, `at(17, 8, 30)`, because
 * Wednesday's 8:30 is past. Times start as local ones, so the rows don't depend on the time zone.
 */
const at = (day: number, hour: number, minute = 0) => new Date(2025, 9, day, hour, minute).toISOString();
const ops = agent('ops', { ownerMemberId: 'ana' });
const reporter = (id: string, displayName: string) => ({
  ...agent(id, { ownerMemberId: 'maya', job: 'status_reporter', shareMode: 'everyone' }),
  displayName,
});
const members = [maya, scout, ops, reporter('r1', 'Anchor'), reporter('r2', 'Maps reporter')];

/**
 * The Markdown and the line break are there on purpose: the to-do made from this message must be
 * titled "The map is slow".
 */
const root = message('root', 1, { roomId: 'design', body: 'The **map**\nis slow' });
/**
 * Has the same id as the room and the direct message, so one set of request paths serves all three
 * kinds of conversation.
 */
const chat = room('design', { kind: 'agent', agentId: 'scout', memberIds: ['ana'], name: undefined });
/**
 * Without agents, so that a command has nobody here to turn to.
 */
const dm = room('design', { kind: 'dm', memberIds: ['ana', 'maya'], agents: [] });

const task = { id: 't1', title: 'Look', visibility: 'project' };
/**
 * The three requests behind a hand-off, in their order: the to-do is created, then handed over,
 * then the list is loaded again.
 */
const handing = {
  'POST /api/todos': task,
  'POST /api/todos/t1/handoff': { todo: task },
  'GET /api/todos': { todos: [task] },
};
/**
 * Weekdays 1 and 4 are Monday and Thursday. Undoing a stop has to send exactly this recurrence
 * back, together with `autoStart`.
 */
const job = (id: string, title: string) => ({
  ...{ id, title, ownerId: 'ana', status: 'open', autoStart: true, updatedAt: at(1, 9) },
  recurrence: { freq: 'weekly', weekdays: [1, 4] },
  agent: { memberId: 'scout', state: 'none', handedBy: 'ana' },
});
const jobs = (...todos: object[]) => ({ 'GET /api/todos': { todos } });

const CATCH_UP = 'POST /api/commands/catchup';
const REPORTERS = 'GET /api/status-reporters';
const MODEL = '/api/agent-chats/design/model';
const PAST = 'GET /api/agent-chats/design/conversations';
const GO_ON = 'POST /api/agent-chats/design/conversations/c2/continue';
/**
 * The `current` one is where the chat already is, so it must not be offered. In the `/resume map`
 * row both c1 and c2 have "map" in their titles, and only c2 is left to go back to.
 */
const past = (id: string, title: string, current = false) => ({
  ...{ id, title, current, messageCount: 2 },
  startedAt: at(2, 9),
});

/**
 * Longer than a title may be: the expected title is `long.slice(50)`, which is 200 characters,
 * while the notes hold all 250.
 */
const long = 'x'.repeat(250);
/**
 * Ends what `/handoff` and `/plan` say. `/every` gets the same to-do back but is expected to leave
 * this out.
 */
const seen = ' Everyone in its project can see it.';

// `calls` is the whole list in order, so a request too many fails a row just as a missing one
// does. The two hand-offs differ in their setting: with a thread root the report goes to the
// thread, and without one it goes to the private chat.
test.each<{ line: string; setting: Setting; calls: string[]; says?: string }>([
  {
    line: '/catchup since 9am',
    setting: { answers: { [CATCH_UP]: { covers: '#design', agentId: 'scout', chatId: 'chat' } } },
    calls: [
      `${CATCH_UP} {"roomId":"design","threadRootId":null,"since":"${at(15, 9)}","agentId":null,"remember":false}`,
    ],
    says: 'scout is catching you up on #design, in your private chat.',
  },
  {
    line: '/catchup @scout',
    setting: { root, answers: { [CATCH_UP]: { covers: 'the thread', caughtUp: true } } },
    calls: [
      `${CATCH_UP} {"roomId":"design","threadRootId":"root","since":null,"agentId":"scout","remember":false}`,
    ],
    says: "Nothing new in the thread. You're caught up.",
  },
  {
    line: '/handoff @scout',
    setting: { root, answers: handing },
    calls: [
      'POST /api/todos {"title":"The map is slow","sourceMessageId":"root"}',
      'POST /api/todos/t1/handoff {"agentId":"scout","report":"thread","finish":"review"}',
      'GET /api/todos',
    ],
    says: `Handed to scout as a to-do. It reports back in the thread.${seen}`,
  },
  {
    line: '/handoff @scout',
    setting: { messages: [], answers: handing },
    calls: [
      'POST /api/todos {"title":"Pick up #design"}',
      'POST /api/todos/t1/handoff {"agentId":"scout","report":"chat","finish":"review"}',
      'GET /api/todos',
    ],
    says: `Handed to scout as a to-do. It reports back in your private chat.${seen}`,
  },
  {
    line: `/plan @scout ${long}`,
    setting: { answers: handing },
    calls: [
      `POST /api/todos {"title":"${long.slice(50)}","notes":"${long}"}`,
      'POST /api/todos/t1/handoff {"agentId":"scout","instructions":"Plan first: look into it, then propose the steps as sub-tasks with todo_propose_subtasks and stop. Don\'t change anything until the plan is approved.","report":"chat","finish":"review"}',
      'GET /api/todos',
    ],
    says: `scout is drafting a plan. You approve it in To-dos before anything starts.${seen}`,
  },
  {
    line: '/every mon, wed, fri at 8:30 @scout check staging',
    setting: { answers: handing },
    calls: [
      `POST /api/todos {"title":"check staging","dueAt":"${at(17, 8, 30)}","allDay":false,"recurrence":{"freq":"weekly","weekdays":[1,3,5]},"autoStart":true}`,
      'POST /api/todos/t1/handoff {"agentId":"scout","report":"chat","finish":"close","start":"due"}',
      'GET /api/todos',
    ],
    says: 'scout will do it every Monday, Wednesday, Friday at 08:30, starting Fri. It reports in your private chat.',
  },
  {
    line: '/status-of @maya maps',
    setting: {
      answers: {
        [REPORTERS]: ['r1', 'r2'].map((agentId) => ({ agentId, enabled: true, youMayAsk: true })),
        'POST /api/agents/r2/chat': { ...chat, id: 'chat', agentId: 'r2' },
        'POST /api/rooms/chat/messages': message('m9', 9, { roomId: 'chat' }),
      },
    },
    calls: [
      REPORTERS,
      'POST /api/agents/r2/chat {}',
      'POST /api/rooms/chat/messages {"body":"How is maps going?","parentId":null}',
    ],
    says: 'Asked Maps reporter. It answers in your private chat with it.',
  },
  {
    line: '/new',
    setting: { conversation: chat },
    calls: ['POST /api/agent-chats/design/reset {}'],
    says: 'Started a new conversation with scout. Earlier ones are under Past conversations.',
  },
  {
    line: '/compact',
    setting: { conversation: chat },
    calls: ['POST /api/agent-chats/design/compact {}'],
    says: "scout is compacting this conversation. It says when it's done.",
  },
  {
    line: '/model',
    setting: {
      conversation: { ...chat, agentId: 'ops' },
      answers: { [`GET ${MODEL}`]: { model: null, agentModel: 'opus' } },
    },
    calls: [`GET ${MODEL}`],
    says: "This chat uses ops's own model: opus.",
  },
  {
    line: '/resume map',
    setting: {
      conversation: chat,
      answers: { [PAST]: [past('c1', 'The map now', true), past('c2', 'A slow Map'), past('c3', 'Taxes')] },
    },
    calls: [PAST, `${GO_ON} {}`],
    says: 'Back in “A slow Map”.',
  },
])('$line', async ({ line, setting, calls, says }) => {
  const place = await openPlace({ members, ...setting });
  expect(await place.type(line)).toEqual({ kind: 'done' });
  expect(place.calls).toEqual(calls);
  expect(place.said).toEqual([says]);
});

// `undo` is the full request that pressing the button must send. It has to bring back what stood
// before, such as the model "haiku", not merely clear what the command has set.
test.each<{ line: string; setting?: Setting; does: string; says: string; undo: string }>([
  {
    line: '/every stop PR',
    setting: {
      answers: {
        ...jobs(job('j1', "Sum up last week's PRs"), job('j2', 'Water Roberto')),
        'PATCH /api/todos/j1': job('j1', "Sum up last week's PRs"),
      },
    },
    does: 'PATCH /api/todos/j1 {"recurrence":null,"autoStart":false}',
    says: "Stopped “Sum up last week's PRs”.",
    undo: 'PATCH /api/todos/j1 {"recurrence":{"freq":"weekly","weekdays":[1,4]},"autoStart":true}',
  },
  {
    line: '/model default',
    setting: {
      conversation: { ...chat, agentId: 'ops' },
      answers: {
        [`GET ${MODEL}`]: { model: 'haiku', agentModel: 'opus' },
        [`PUT ${MODEL}`]: { model: null, agentModel: 'opus' },
      },
    },
    does: `PUT ${MODEL} {"model":null}`,
    says: "This chat is back on ops's own model.",
    undo: `PUT ${MODEL} {"model":"haiku"}`,
  },
  {
    line: '/remember @ops Staging deploys happen on Tuesdays',
    setting: {
      answers: { 'POST /api/agents/ops/memories': { id: 'f1', content: 'Staging', createdAt: at(15, 14) } },
    },
    does: 'POST /api/agents/ops/memories {"content":"Staging deploys happen on Tuesdays","roomId":"design"}',
    says: 'ops will remember that.',
    undo: 'DELETE /api/agents/ops/memories/f1',
  },
  {
    line: '/grant @ops You may restart staging until Fri',
    setting: { answers: { 'POST /api/agents/ops/grants': { id: 'g1' } } },
    does: `POST /api/agents/ops/grants {"text":"You may restart staging","expiresAt":"${at(17, 23, 59)}"}`,
    says: "Granted until Fri. It's in ops's permissions on the desktop app.",
    undo: 'DELETE /api/agents/ops/grants/g1',
  },
])('$line says so when it cannot be undone', async ({ line, setting, does, says, undo }) => {
  const place = await openPlace({ members, ...setting });
  expect(await place.type(line)).toEqual({ kind: 'done' });
  // Only the last request counts here, because some commands first have to read what they change,
  // such as the list of jobs or the chat's model.
  expect(place.calls.at(-1)).toBe(does);

  // Answers are set by method and path alone, so the body is cut off at " {". A DELETE without a
  // body stays whole.
  const [undoing = ''] = undo.split(' {');
  // The refusal may only be set now. For `/every stop` and `/model default` the undo uses the same
  // method and path as the command, so an earlier refusal would have hit the command itself.
  place.answer(undoing, { refused: 503, error: 'The server is resting.' });
  await place.press('Undo');
  expect(place.calls.at(-1)).toBe(undo);
  // The first notice stays, and the failed undo adds one of its own, marked with "! ".
  expect(place.said).toEqual([says, '! The server is resting.']);
});

// The POST fails with a 502 although the entry was stored, so the command has to find it in the
// list before it can call itself done. The grant comes back with its expiry ending in "+00:00"
// instead of ".000Z": the same moment in another spelling, which a comparison of strings would
// miss.
test.each([
  ['/remember @ops Tea is at four', 'memories', { content: 'Tea is at four', createdAt: at(15, 14) }],
  [
    '/grant @ops You may make tea until Fri',
    'grants',
    { text: 'You may make tea', expiresAt: at(17, 23, 59).replace('.000Z', '+00:00') },
  ],
])('%s is done although its answer got lost', async (line, list, told) => {
  const path = `/api/agents/ops/${list}`;
  const answers = {
    [`POST ${path}`]: { refused: 502, error: 'No answer.' },
    [`GET ${path}`]: [{ id: 'told', roomId: 'design', ...told }],
  };
  const place = await openPlace({ members, answers });
  expect(await place.type(line)).toEqual({ kind: 'done' });
  await place.press('Undo');
  // The first call is the POST that failed. Undo needs the id "told", which only the list could
  // supply.
  expect(place.calls.slice(1)).toEqual([`GET ${path}`, `DELETE ${path}/told`]);
});

// The first row goes through `askAgent`: the 409 says that no agent is remembered, the direct
// message has none to pick, and so the words for that case come back.
test.each<[line: string, reason: string, setting?: Setting]>([
  [
    '/catchup',
    'No agent is in this conversation to catch you up. Bring one in first.',
    { conversation: dm, answers: { [CATCH_UP]: { refused: 409, error: 'Which agent?' } } },
  ],
  ['/handoff @solo look', "solo isn't shared with you."],
  [
    '/plan @scout look',
    "scout isn't in this conversation. Bring it in first, so it can read it.",
    { conversation: dm },
  ],
  ['/remember @scout Tuesdays', 'Only people who manage scout can do that.'],
  [
    '/every list',
    "No recurring jobs yet. /every monday 9am @scout sum up last week's PRs",
    { answers: jobs() },
  ],
  [
    '/every stop tea',
    'No recurring job matches “tea”. /every list shows them.',
    { answers: jobs(job('j1', 'PRs')) },
  ],
  ['/every list', 'Later.', { answers: { 'GET /api/todos': { refused: 503, error: 'Later.' } } }],
  [
    '/status-of @maya',
    'Maya Stone has no status reporter you can ask. Ask them directly, or ask them to set one up.',
    { answers: { [REPORTERS]: [{ agentId: 'r1', enabled: true, youMayAsk: false }] } },
  ],
  ['/status-of @maya', 'Later.', { answers: { [REPORTERS]: { refused: 503, error: 'Later.' } } }],
  [
    '/resume',
    "There's no earlier conversation to go back to.",
    { conversation: chat, answers: { [PAST]: [past('c1', 'Now', true)] } },
  ],
])('%s is refused: %s', async (line, reason, setting = {}) => {
  const solo = agent('solo', { ownerMemberId: 'maya' });
  const place = await openPlace({ members: [...members, solo], ...setting });
  expect(await place.type(line)).toEqual({ kind: 'error', message: reason });
  // The reason is in the outcome already, so it must not appear as a notice too.
  expect(place.said).toEqual([]);
});

test('of several recurring jobs with the typed words the person picks one', async () => {
  const place = await openPlace({ members, answers: jobs(job('j1', 'Read PRs'), job('j2', 'Count PRs')) });
  // "prs" is found in both titles whatever the case, so nothing may be stopped before one is
  // chosen.
  const asked = await place.type('/every stop prs');
  if (asked.kind !== 'pick') throw new Error('Nothing to pick');
  expect(asked.options[1]).toEqual({ id: 'j2', label: 'Count PRs', detail: 'every Monday, Thursday' });
  place.answer('PATCH /api/todos/j2', job('j2', 'Count PRs'));
  expect(await asked.choose('j2')).toEqual({ kind: 'done' });
  expect(place.said).toEqual(['Stopped “Count PRs”.']);
});

describe('/stop', () => {
  // Only r1 and the queued r2 are under way. The failed r3 must be neither cancelled nor retried,
  // although its agent is the same as r2's.
  const working = {
    'GET /api/rooms/design/runs': [
      run('r1', { roomId: 'design', agentMemberId: 'scout' }),
      run('r2', { roomId: 'design', agentMemberId: 'ops', status: 'queued' }),
      run('r3', { roomId: 'design', agentMemberId: 'ops', status: 'failed' }),
    ],
  };

  test('stops whatever is under way, and can start it again', async () => {
    const place = await openPlace({ members, answers: working });
    expect(await place.type('/stop')).toEqual({ kind: 'done' });
    // No request for the runs is expected here, only one cancel for each run under way.
    expect(place.calls).toEqual(['POST /api/runs/r1/cancel {}', 'POST /api/runs/r2/cancel {}']);
    expect(place.said).toEqual(['Stopped scout and ops.']);
    await place.press('Retry');
    // Leaves out the two cancels, so that only what Retry sends is compared.
    expect(place.calls.slice(2)).toEqual(['POST /api/runs/r1/retry {}', 'POST /api/runs/r2/retry {}']);
  });

  test('tells which one it stopped when another goes on', async () => {
    const place = await openPlace({ members, answers: working });
    // Refuses the first of the two cancels: the second must still be sent, and the person learns
    // both the server's reason and that ops was stopped.
    place.answer('POST /api/runs/r1/cancel', { refused: 403, error: "You can't stop that run." });
    expect(await place.type('/stop')).toEqual({ kind: 'error', message: "You can't stop that run." });
    expect(place.said).toEqual(['Stopped ops.']);
  });

  test('knows who is not at work', async () => {
    const place = await openPlace({ members, answers: working });
    expect(await place.type('/stop @r1')).toEqual({ kind: 'error', message: "Anchor isn't working here." });
  });
});

// Two kinds of request wait side by side: approvals for a whole run, and permissions for a single
// step of one. `/approve` and `/decline` have to treat them as one list.
describe('what waits for a decision', () => {
  const waiting = run('r1', {
    ...{ roomId: 'design', agentMemberId: 'scout', status: 'approval' },
    ...{ requestedBy: 'maya', threadRootId: 'root' },
  });
  const approvals = { 'GET /api/approvals': [{ run: waiting, where: '#design', text: '**Deploy** it' }] };
  const step = {
    id: 'p1',
    runId: 'r9',
    agentMemberId: 'ops',
    roomId: 'design',
    status: 'pending',
    summary: 'rm',
  };
  // The input is JSON in a string. The choice below shows the command taken out of it, on a line
  // under the summary.
  const command = JSON.stringify({ command: 'rm -r bin' });
  const permissions = { 'GET /api/permissions': [{ ...step, input: command }] };

  async function open(setting: Setting) {
    // Both lists are empty unless a test fills them, so each test decides alone how many requests
    // wait: with one the command acts at once, with two it has to ask.
    const answers = { 'GET /api/approvals': [], 'GET /api/permissions': [], ...setting?.answers };
    const place = await openPlace({ members, ...setting, answers });
    // The requests must be in the workspace before a command is typed.
    await Promise.all([place.workspace().loadApprovals(), place.workspace().loadPermissions()]);
    // Empties the array in place, so that the tests see only what the command itself sends.
    place.calls.length = 0;
    return place;
  }

  // The thread is written as JSON because it is pasted into an expected body: hence the inner
  // quotes of '"root"', and null as a bare word. The run is the same in both rows; only the kind
  // of conversation decides whether the reason goes into its thread.
  test.each([
    ['a room', room('design'), '"root"'],
    ['a private agent chat', chat, 'null'],
  ])(
    'is declined at once when it is the only one, with the reason in %s',
    async (_, conversation, thread) => {
      const post = 'POST /api/rooms/design/messages';
      const place = await open({ conversation, answers: { ...approvals, [post]: message('m9', 9) } });
      expect(await place.type('/decline Not today')).toEqual({ kind: 'done' });
      // The decline comes before the message with the reason, and both lists are loaded again
      // last.
      expect(place.calls).toEqual([
        'POST /api/runs/r1/decline {}',
        `${post} {"body":"Declined: Not today","parentId":${thread}}`,
        'GET /api/approvals',
        'GET /api/permissions',
      ]);
      expect(place.said).toEqual(["Declined scout's request “Deploy it”."]);
    },
  );

  // An empty summary leaves out the quoted part altogether. The other one has 6 + 500 × 8 = 4006
  // characters and must be cut to between 54 and 64 before the "…".
  test.each([
    ['', /^Approved ops's request\.$/],
    [`Empty ${'the bin '.repeat(500)}`, /^Approved ops's request “Empty the bin [a-z ]{40,50}…”\.$/],
  ])('is named in short once it is approved: %.9s', async (summary, says) => {
    const decide = 'POST /api/permissions/p1/decide';
    const place = await open({ answers: { 'GET /api/permissions': [{ ...step, summary }], [decide]: {} } });
    expect(await place.type('/approve')).toEqual({ kind: 'done' });
    expect(place.said).toEqual([expect.stringMatching(says)]);
  });

  test('is offered as a choice when there is more, and loaded again when somebody else was quicker', async () => {
    const place = await open({ answers: { ...approvals, ...permissions } });
    const asked = await place.type('/approve');
    if (asked.kind !== 'pick') throw new Error('Nothing to pick');
    expect(asked.title).toBe('Approve which?');
    // The prefix of an id tells the two kinds apart. The label keeps its Markdown, whereas the
    // notice after a decline says “Deploy it” without it.
    expect(asked.options).toEqual([
      { id: 'run:r1', label: 'scout: **Deploy** it', detail: 'Asked by Maya Stone', agent: true },
      { id: 'step:p1', label: 'ops: rm\nrm -r bin', detail: 'A step it wants to take', agent: true },
    ]);
    // Somebody else's decision makes the waiting list out of date, so both lists must be loaded
    // again even though the request failed.
    place.answer('POST /api/permissions/p1/decide', { refused: 409, error: 'Ben has decided that.' });
    expect(await asked.choose('step:p1')).toEqual({ kind: 'error', message: 'Ben has decided that.' });
    expect(place.calls).toEqual([
      'POST /api/permissions/p1/decide {"decision":"allow"}',
      'GET /api/approvals',
      'GET /api/permissions',
    ]);
  });
});

describe('/resume', () => {
  // Of these three only c2 and c3 can be offered, and c3 has no title, so it shows as "Untitled".
  const answers = { [PAST]: [past('c1', 'Now', true), past('c2', 'Maps'), past('c3', '')] };

  // Words that match no title must lead to the list, just as no words do, rather than to a
  // refusal.
  test.each(['/resume', '/resume nonsense'])('%s opens the list of past conversations', async (line) => {
    const onResume = jest.fn();
    const place = await openPlace({ members, conversation: chat, answers, onResume });
    expect(await place.type(line)).toEqual({ kind: 'done' });
    expect(onResume).toHaveBeenCalledTimes(1);
  });

  test.each([
    ['on a screen without that list', undefined],
    ['to whoever has gone on meanwhile', jest.fn()],
  ])('offers them itself %s', async (_, onResume) => {
    const place = await openPlace({ members, conversation: chat, answers, onResume });
    // Not awaited yet: `goneOn()` has to run while the command is still waiting for the past
    // conversations.
    const asking = place.type('/resume nonsense');
    goneOn();
    const asked = await asking;
    if (asked.kind !== 'pick') throw new Error('Nothing to pick');
    expect(asked.options.map(({ label }) => label)).toEqual(['Maps', 'Untitled']);
    expect(await asked.choose('c2')).toEqual({ kind: 'done' });
    expect(place.calls.at(-1)).toBe(`${GO_ON} {}`);
    // After `goneOn()` no notice is expected, unlike in the `/resume map` row, which says where it
    // went back to.
    expect(place.said).toEqual([]);
    if (onResume) expect(onResume).not.toHaveBeenCalled();
  });
});
