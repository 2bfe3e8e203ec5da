/*
 * Runs the record checks on values with missing, null or unknown parts and compares what comes
 * back. `toEqual` judges values that were filled in or cut down, while `toBe` asks for the very
 * same object, so a needless copy fails. The cases build on the shared fixtures below without
 * changing them.
 */
import {
  asApproval,
  asConversation,
  asConversationUpdate,
  asMe,
  asMember,
  asMessage,
  asRun,
  listOf,
} from './check';

const message = { id: 'm1', roomId: 'r', parentId: null, body: 'Hi', createdAt: '2026-03-01T10:00:00Z' };
const room = { id: 'r', kind: 'room', memberIds: ['ana'] };
const run = { id: 'x', roomId: 'r', status: 'running', agentMemberId: 'bot' };
const wholeRun = { ...run, activity: [], permissions: [] };

test.each([
  ['a text', asMessage, { ...message, body: undefined }, { ...message, body: '' }],
  ['its counters', asConversation, room, { ...room, unread: 0, mentions: 0 }],
  ['its steps', asRun, run, wholeRun],
  ['what was asked', asApproval, { run, text: null }, { run: wholeRun, text: '' }],
])('a record that came without %s gets it', (_name, check, came, whole) => {
  expect(check(came)).toEqual(whole);
});

test('a list that came as null is none, also where one was held', () => {
  const agent = { shareMode: 'people', gatewayId: null };
  const bot = { id: 'bot', handle: 'bot', displayName: 'Bot', agent };
  const lists = { maintainers: null, shares: null, starters: null, commandGroups: null };
  // Each null list becomes a key holding undefined, which `toEqual` treats like a missing one.
  expect(asMember({ ...bot, agent: { ...agent, ...lists } })).toEqual(bot);
  const held = { ...message, reactions: [{ emoji: '🌊', memberIds: ['ana'] }] };
  // The undefined must stay as a key: the spread then overwrites the held reactions, where a
  // dropped key would leave them.
  expect({ ...held, ...asMessage({ ...message, reactions: null }) }).toEqual(message);
  expect(asMember(bot)).toBe(bot);
});

test('counters that an update leaves out stay out: it is laid over those that are held', () => {
  expect(asConversationUpdate(room)).toBe(room);
});

test('a list drops what is no record, and keeps what only a newer server knows', () => {
  const newer = { ...message, kind: 'hologram', shape: 'cube' };
  // `{ id: 'm2' }` goes because `roomId` has no fallback.
  expect(listOf(asMessage)([null, newer, 'x', { id: 'm2' }])).toEqual([newer]);
  expect(listOf(asMessage)({ 0: message })).toBeUndefined();
  const whole = [message, newer];
  expect(listOf(asMessage)(whole)).toBe(whole);
});

test('an answer that comes again is the same records, also where they came without something', () => {
  const people = [{ id: 'ana', handle: 'ana', displayName: 'Ana', agent: null }];
  const check = listOf(asMember);
  // The null agent forces a copy of Ana, so only the memory inside this one `check` makes both
  // answers the same array.
  expect(check(people)).toBe(check(people));
});

test('someone without a workspace is a whole person', () => {
  const me = { user: { id: 'ana', name: 'Ana', email: 'a@b.example' }, workspaces: [] };
  expect(asMe(me)).toEqual({ ...me, member: null, workspace: null });
  // Unlike `member` and `workspace`, `user` has no fallback, so its null fails the whole answer.
  expect(asMe({ ...me, user: null })).toBeUndefined();
});
