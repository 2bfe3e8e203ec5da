/*
 * Checks the pure rules on who may post in a conversation, how agent chats are titled, which notes
 * go out and what a member may do with an agent. Most tests are tables: a row gives an input and
 * the expected result. Records come from the fixtures, and a row overrides just the fields that
 * its case is about.
 */
import type { RunStatus } from '#/core/records/runs';
import { agent, person, room } from './fixtures';
import {
  agentChatSubtitle,
  agentChatTitle,
  canManageSettings,
  canPostFor,
  canUseAgent,
  hasEnded,
  isAgentOwner,
  normalizeConversation,
  noteToSend,
} from './rules';

test('a conversation without a word on posting lets the person post', () => {
  const plain = room('a', { canPost: undefined, observerIds: undefined });
  expect(normalizeConversation(plain)).toMatchObject({ canPost: true, observerIds: [] });
  expect(normalizeConversation({ ...plain, canPost: false })).toMatchObject({
    canPost: false,
    observerIds: [],
  });
});

test('a conversation whose agents came as null has none', () => {
  expect(normalizeConversation(room('a', { agents: null as never })).agents).toEqual([]);
});

// The list of watchers wins over canPost both ways: where Ana is listed, true doesn't help her,
// and where just Ben is, false doesn't stop her. Without a list, only an explicit false forbids.
test.each([
  [{ observerIds: ['ana'], canPost: true }, false],
  [{ observerIds: ['ben'], canPost: false }, true],
  [{ canPost: false }, false],
  [{}, true],
])('%j: may post is %s', (fields, expected) => expect(canPostFor(fields, 'ana')).toBe(expected));

test.each([
  [[' Ana ', '', 'Bo'], 'Ana and Bo'],
  [['Ana', 'Bo', 'Cy'], 'Ana, Bo and Cy'],
  [['', ' '], 'Agents'],
])('%j', (names, title) => expect(agentChatTitle(names)).toBe(title));

test.each([
  [1, false, '1 agent talking'],
  [2, true, "2 agents talking · you're watching"],
])('%i agents', (count, watching, subtitle) => expect(agentChatSubtitle(count, watching)).toBe(subtitle));

// The limit counts after trimming, and a note of exactly 4000 characters still goes out.
test.each([
  [' hi ', 'hi'],
  ['   ', null],
  ['x'.repeat(4000), 'x'.repeat(4000)],
  ['x'.repeat(4001), null],
])('a note', (text, note) => expect(noteToSend(text)).toBe(note));

const owner = person('ana');
const boss = person('boss', { role: 'owner' });
const other = person('cy');

// A row expects [owns, manages, uses]. With needsOwnerSince set, Ana no longer owns the agent but
// still manages and uses it, since those two rules compare just ownerMemberId. A workspace owner
// then owns it by role, yet may not use it, because canUseAgent doesn't look at roles.
test.each([
  ['its owner', {}, owner, [true, true, true]],
  ['a workspace owner', {}, boss, [false, false, false]],
  ['its owner, after leaving it', { needsOwnerSince: 'then' }, owner, [false, true, true]],
  ['a workspace owner, while it has none', { needsOwnerSince: 'then' }, boss, [true, true, false]],
  ['a maintainer', { maintainers: ['cy'] }, other, [false, true, false]],
  [
    'someone who may use it',
    { shareMode: 'people', shares: [{ memberId: 'cy', permission: 'use' }] },
    other,
    [false, false, true],
  ],
  [
    'someone who may manage it',
    { shareMode: 'people', shares: [{ memberId: 'cy', permission: 'manage' }] },
    other,
    [false, true, true],
  ],
  ['anyone, shared with everyone', { shareMode: 'everyone' }, other, [false, false, true]],
] as const)('%s owns, manages, uses an agent', (_, fields, member, expected) => {
  const bot = agent('bot', fields as object);
  const info = bot.agent;
  if (!info) throw new Error('no agent');
  expect([isAgentOwner(info, member), canManageSettings(info, member), canUseAgent(bot, member)]).toEqual(
    expected,
  );
});

// The table has no entry for 'paused', so the lookup gives undefined, and its negation is true.
test('work with a status that only newer servers know is over, so that nobody waits for it', () => {
  expect(hasEnded({ status: 'paused' as RunStatus })).toBe(true);
  expect(hasEnded({ status: 'approval' })).toBe(false);
});
