/*
 * Checks the rules for confirming a room's name, for removing agents and for finding mentioned
 * outsiders, using small workspace fixtures.
 */
import { agent, person, room } from '#/core/workspace/fixtures';
import { confirmsRoomName, mayRemoveAgent, outsidersMentioned } from './rules';

// Case counts, and a single "#" may stand in front. The last two rows make sure that a room
// without a name can't be confirmed, not even by an empty text that equals it.
test.each([
  [' design ', 'design', true],
  ['#design', 'design', true],
  ['Design', 'design', false],
  ['##design', 'design', false],
  ['', '', false],
  ['#', null, false],
])('"%s" confirms a room named %p: %p', (typed, name, confirmed) => {
  expect(confirmsRoomName(typed, name)).toBe(confirmed);
});

test.each([
  ['in a direct message', { kind: 'dm' }, 'ben', {}, true],
  ['added by the person', {}, 'ana', {}, true],
  ["in the person's own room", { createdBy: 'ana' }, 'ben', {}, true],
  ['by an owner of the workspace', {}, 'ben', { role: 'owner' }, true],
  ["somebody else's", { createdBy: 'ben' }, 'ben', {}, false],
] as const)('an agent can be removed %s', (_, fields, addedBy, me, may) => {
  expect(mayRemoveAgent(room('design', fields), addedBy, person('ana', me))).toBe(may);
});

describe('those who are mentioned and would not see it', () => {
  const workspace = {
    me: person('ana'),
    people: ['ana', 'ben', 'cleo', 'dora'].map((id) => person(id)),
    agents: [agent('scout'), agent('mason'), agent('deputy', { job: 'stand_in' })],
    // Every agent may be used, so it is the job alone that keeps deputy out of the results.
    canUseAgent: () => true,
  };
  const text = '@ana @ben @Cleo @dora-x @scout @mason @deputy';
  const inside = { agents: [{ memberId: 'mason' }] };

  test.each([
    ['a private room', { ...inside, private: true }, ['cleo'], ['scout']],
    ['a group message', { ...inside, kind: 'dm' }, [], ['scout']],
    ['a public room', inside, [], []],
  ] as const)('%s', (_, fields, people, agents) => {
    const conversation = room('design', { ...fields, agents: [...inside.agents] });
    const found = outsidersMentioned(text, conversation, workspace);
    expect(found.people.map(({ id }) => id)).toEqual(people);
    expect(found.agents.map(({ id }) => id)).toEqual(agents);
  });
});
