/*
 * Checks who is said to be able to open a file, for a conversation "x" in a small workspace.
 * `accessTo` builds only the parts of the context that are needed, compares the badge for rows
 * with the full answer, and flattens that into six strings. The table gives them in this order:
 * scope, label, short form, place, ids of the people, ids of the agents.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceContext } from '#/core/workspace/context';
import { agent, minute, person, room } from '#/core/workspace/fixtures';
import { initialState } from '#/core/workspace/state';
import { conversationTitle, dmOthers } from '#/core/workspace/titles';
import { accessBadge, fileAccess } from './access';

const ana = person('ana', { displayName: 'Ana Lopez' });
const ben = person('ben', { displayName: 'Ben Ode' });
const cy = person('cy', { displayName: 'Cy' });
const scout = { ...agent('scout'), displayName: 'Scout' };
const quill = { ...agent('quill'), displayName: 'Quill' };

/**
 * The file dates from minute 10 unless told otherwise. An agent that sees from minute 10 on can
 * read it, as Scout can in the private room; Quill, from minute 11, can't in the group message.
 */
function accessTo(place: Partial<ConversationRecord> | null, createdAt = minute(10)) {
  const members = new Map([ana, ben, cy, scout, quill].map((member) => [member.id, member]));
  // Null leaves the map empty, which stands for a conversation that the app doesn't hold.
  const conversations = new Map(place ? [['x', room('x', place)]] : []);
  const workspace: Partial<WorkspaceContext> = {
    me: ana,
    people: [ana, ben, cy],
    agents: [quill, scout],
    state: { ...initialState({ id: 'w', name: 'Atlas' }, ana), members, conversations },
    member: (id) => members.get(id ?? ''),
    // Names come from the real title functions, so the expected texts depend on those too.
    dmOthers: (conversation) => dmOthers(conversation, members, ana),
    conversationTitle: (conversation) => conversationTitle(conversation, members, ana),
  };
  const access = fileAccess(workspace as WorkspaceContext, 'x', createdAt);
  // The place may be an archived room, and a row can't ask the server.
  expect(accessBadge(workspace as WorkspaceContext, 'x')).toEqual(
    place ? { scope: access.scope, short: access.short } : undefined,
  );
  const ids = (list: { id: string }[]) => list.map(({ id }) => id).join(' ');
  return [access.scope, access.label, access.short, access.where, ids(access.people), ids(access.agents)];
}

// A public room is named after the workspace only if everyone in `people` is in it: "all" has the
// three, "design" lacks Cy. The id "gone" belongs to no member and drops out of the list.
test.each<[string, Partial<ConversationRecord> | null, string[]]>([
  ['unknown', null, ['conversation', 'Only the people in it', 'Private', 'a conversation', '', '']],
  [
    'a public room of everybody',
    { name: 'all', memberIds: ['cy', 'gone', 'ben', 'ana'] },
    ['workspace', 'Everyone in Atlas', '#all', '#all', 'cy ben ana', 'quill scout'],
  ],
  [
    'a public room of some',
    { name: 'design' },
    ['workspace', 'Everyone in #design', '#design', '#design', 'ana ben', 'quill scout'],
  ],
  [
    'a private room',
    { name: 'board', private: true, agents: [{ memberId: 'scout', visibleFrom: minute(10) }] },
    ['conversation', 'Only the people in #board', '#board', '#board, a private room', 'ana ben', 'scout'],
  ],
  [
    'a chat with an agent',
    { kind: 'agent', agentId: 'scout', memberIds: ['ana'] },
    ['private', 'Only you', 'Only you', 'Your chat with Scout', 'ana', 'scout'],
  ],
  [
    'a group message',
    { kind: 'dm', memberIds: ['cy', 'ana', 'ben'], agents: [{ memberId: 'quill', visibleFrom: minute(11) }] },
    ['conversation', 'Only you and Cy & Ben', 'You & Cy, Ben', 'DM with Cy, Ben', 'ana cy ben', ''],
  ],
  [
    'notes to self',
    { kind: 'dm', memberIds: ['ana'] },
    ['conversation', 'Only you', 'Only you', 'your notes to self', 'ana', ''],
  ],
  [
    'a relay, which is outside',
    { kind: 'dm', purpose: 'relay_dm', relay: { id: 'r', name: 'Tides' }, memberIds: ['ana'] },
    ['conversation', 'Only you and Tides', 'You & Tides', 'DM with Tides', 'ana', ''],
  ],
])('who can open a file from %s', (_, place, expected) => expect(accessTo(place)).toEqual(expected));

// An empty time parses to NaN, and no comparison with that holds, so Scout is left out even with
// the earliest start. Quill has no start, so nothing is compared.
test('a time that says nothing shows a file to no agent that came later', () => {
  const agents = [{ memberId: 'scout', visibleFrom: minute(0) }, { memberId: 'quill' }];
  expect(accessTo({ private: true, agents }, '').at(-1)).toBe('quill');
});
