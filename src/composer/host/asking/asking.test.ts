/*
 * Tests the commands that ask an agent or a relay for something, by typing lines into a place from
 * openPlace and checking the outcome and the requests sent. Prepared answers are keyed by method
 * and path, and place.calls holds a request as that key followed by its JSON body. The cases cover
 * private answers, the choice of an agent, previews that are posted only once confirmed, and what
 * a relay says in private.
 */
import { agent, message, room } from '#/core/workspace/fixtures';
import { maya, openPlace, scout } from '../testing';

const root = message('root', 1, { roomId: 'design', authorMemberId: 'maya' });
/**
 * This is the latest message of all, and theirs is the latest by somebody else. That is why,
 * outside a thread, /tldr asks about own and /draft about theirs.
 */
const own = message('own', 3, { roomId: 'design', authorMemberId: 'ana' });
const theirs = message('theirs', 2, { roomId: 'design', authorMemberId: 'maya' });
const messages = [theirs, own];
const EPHEMERAL = 'POST /api/commands/ephemeral';

// A case holds the line, the root of the open thread if there is one, the request and a part of
// the outcome. Within a thread, /tldr asks about the root but still sends thread as false, while
// /translate sends true.
test.each([
  [
    '/draft',
    undefined,
    { kind: 'draft', thread: false, messageId: 'theirs' },
    { title: 'scout is drafting your reply…', done: "scout's draft", mode: 'insert', insertable: false },
  ],
  [
    '/tldr',
    undefined,
    { kind: 'tldr', thread: false, messageId: 'own' },
    { title: 'scout is summing it up…', done: "scout's summary", mode: 'show', insertable: false },
  ],
  ['/tldr', root, { kind: 'tldr', thread: false, messageId: 'root' }, {}],
  [
    '/translate into french',
    root,
    { kind: 'translate', thread: true, language: 'french', messageId: 'root' },
    {
      title: 'scout is translating the thread into french…',
      done: "scout's translation (french)",
      mode: 'show',
      insertable: true,
    },
  ],
])('%s waits for an answer that only its asker sees', async (line, thread, asked, shown) => {
  const place = await openPlace({
    root: thread,
    messages,
    answers: { [EPHEMERAL]: { agentId: 'scout', runId: 'r1' } },
  });
  expect(await place.type(line)).toMatchObject({ kind: 'await', runId: 'r1', ...shown });
  const [sent = ''] = place.calls;
  // With the key removed, only the JSON body is left to parse. No agent was named, so agentId is
  // null and the answer says which agent took it.
  expect(JSON.parse(sent.replace(EPHEMERAL, ''))).toEqual({
    ...asked,
    roomId: 'design',
    agentId: null,
    remember: false,
  });
});

// The only message is the person's own, and a draft looks for one by somebody else.
test('a draft needs somebody to reply to', async () => {
  const place = await openPlace({ messages: [own] });
  expect(await place.type('/draft')).toEqual({
    kind: 'error',
    message: "There's nothing here to reply to yet.",
  });
});

describe('when the server knows no agent to ask', () => {
  // With this refusal the server leaves the choice open. What happens next depends on who is in
  // the conversation and on whether the line already names an agent.
  const answers = { [EPHEMERAL]: { refused: 409, error: 'Which agent?' } };

  test('the picked one answers and is remembered', async () => {
    // Neither this agent nor the next may be offered: one is a status reporter, the other belongs
    // to maya and isn't given a share mode here.
    const reporter = agent('reporter', { shareMode: 'everyone', job: 'status_reporter' });
    const foreign = agent('foreign', { ownerMemberId: 'maya' });
    const place = await openPlace({ messages, members: [maya, scout, reporter, foreign], answers });
    const asked = await place.type('/tldr');
    if (asked.kind !== 'pick') throw new Error('Nothing to pick');
    expect(asked.options.map(({ id }) => id)).toEqual(['scout']);

    // Replaces the refusal, so that the second request, which carries the pick, gets through.
    place.answer(EPHEMERAL, { agentId: 'scout', runId: 'r1' });
    expect(await asked.choose('scout')).toMatchObject({ kind: 'await', runId: 'r1' });
    // The request is second to last because the catalog is loaded again after it, once the pick is
    // remembered.
    expect(place.calls.at(-2)).toContain('"agentId":"scout","remember":true');
    expect(place.calls.at(-1)).toBe('the catalog again');
  });

  // In the dm there is no agent to pick from. In the room the line already names one, so the
  // server's own words are shown instead of a choice.
  test.each([
    ['/tldr', 'dm', 'No agent is in this conversation. Bring one in first.'],
    ['/tldr @scout', 'room', 'Which agent?'],
  ] as const)('%s in a %s is refused', async (line, kind, reason) => {
    const place = await openPlace({ conversation: room('design', { kind }), messages, answers });
    expect(await place.type(line)).toEqual({ kind: 'error', message: reason });
  });
});

const instructions = {
  id: 'c1',
  name: 'triage',
  description: '',
  agentId: 'scout',
  requiresApproval: true,
};
/**
 * The agent of orphan is no member here. Its preview therefore mentions nobody, speaks of “its
 * agent” and names no approver, although the command requires approval.
 */
const catalog = {
  skills: [{ name: 'todo', description: '', agentIds: ['scout'] }],
  custom: [instructions, { ...instructions, id: 'c2', name: 'orphan', agentId: 'gone' }],
  relays: [{ id: 'x1', name: 'deploy', description: '', relayName: 'Tides', roomIds: ['design'] }],
};
const chat = room('design', { kind: 'agent', agentId: 'scout', memberIds: ['ana', 'scout'] });

test.each([
  [
    '/review @scout 42',
    undefined,
    '@scout /review 42',
    'scout reviews PR 42 on its computer, read-only, and posts its findings in the thread.',
    'POST /api/commands/review {"roomId":"design","parentId":null,"agentId":"scout","target":"42"}',
  ],
  [
    '/review @scout',
    undefined,
    '@scout /review',
    'scout reviews the current changes on its computer, read-only, and posts its findings in the thread.',
    'POST /api/commands/review {"roomId":"design","parentId":null,"agentId":"scout","target":""}',
  ],
  [
    '/todo-skill @scout',
    undefined,
    '@scout /todo',
    'scout uses the todo skill on this conversation.',
    'POST /api/commands/skill {"roomId":"design","parentId":null,"skill":"todo","agentId":"scout","text":""}',
  ],
  [
    '/triage the inbox',
    undefined,
    '@scout /triage the inbox',
    "Runs scout with the workspace's /triage instructions. Maya Stone approves it first.",
    'POST /api/commands/custom/c1 {"roomId":"design","parentId":null,"text":"the inbox"}',
  ],
  [
    '/triage',
    chat,
    '/triage',
    "Runs scout with the workspace's /triage instructions. Maya Stone approves it first.",
    'POST /api/commands/custom/c1 {"roomId":"design","parentId":null,"text":""}',
  ],
  [
    '/orphan',
    undefined,
    '/orphan',
    "Runs its agent with the workspace's /orphan instructions.",
    'POST /api/commands/custom/c2 {"roomId":"design","parentId":null,"text":""}',
  ],
])('%s is posted once it was seen', async (line, conversation, body, note, call) => {
  // The review is answered with a message because carryReview hands the answer on to showMessage.
  const place = await openPlace({
    conversation,
    catalog,
    answers: { 'POST /api/commands/review': message('m9', 9, { roomId: 'design' }) },
  });
  const preview = await place.type(line);
  expect(preview).toMatchObject({ kind: 'preview', body, note });
  // The preview alone must send nothing. After confirming, the list below holds exactly one
  // request.
  expect(place.calls).toEqual([]);
  if (preview.kind === 'preview') expect(await preview.confirm()).toEqual({ kind: 'done' });
  expect(place.calls).toEqual([call]);
});

test.each([
  ['has arrived', '@scout /triage the inbox', { kind: 'done' }],
  ['got lost', '@scout /triage', { kind: 'error', message: 'No answer.' }],
])('a command without an answer that %s says so', async (_, body, expected) => {
  const place = await openPlace({
    catalog,
    answers: { 'POST /api/commands/custom/c1': { refused: 502, error: 'No answer.' } },
  });
  const preview = await place.type('/triage the inbox');
  place.answer('GET /api/rooms/design/messages', [
    message('m9', 9, { roomId: 'design', authorMemberId: 'ana', body }),
  ]);
  if (preview.kind === 'preview') expect(await preview.confirm()).toEqual(expected);
});

test("an agent that isn't shared reviews nothing", async () => {
  const place = await openPlace({ members: [maya, agent('solo', { ownerMemberId: 'maya' })] });
  expect(await place.type('/review @solo')).toEqual({
    kind: 'error',
    message: "solo isn't shared with you.",
  });
});

// The outcome is the same in all three cases. Only a private text is said, and without its
// markdown.
test.each([
  [{ private: true, text: '**Deployed** to staging' }, ['Deployed to staging']],
  [{ private: false, text: 'Deployed' }, []],
  [null, []],
])('a relay that answers %j', async (answer, said) => {
  const place = await openPlace({ catalog, answers: { 'POST /api/relay-commands/x1/run': answer } });
  expect(await place.type('/deploy staging')).toEqual({ kind: 'done' });
  expect(place.calls).toEqual([
    'POST /api/relay-commands/x1/run {"roomId":"design","threadId":null,"text":"staging"}',
  ]);
  expect(place.said).toEqual(said);
});
