/*
 * Pins down the edge cases of three pure rules: which agents may answer in a room, how a time is
 * worded and who may cancel a check-back. Records are partial objects cast to their types, holding
 * just what these rules read.
 */
import type { Followup } from '#/core/records/agents';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { answerCandidates, formatWhen, mayCancelFollowup } from './rules';

// Calendar days count, not hours: from March 10 at 10:00, 9:00 on the next day is 23 hours off and
// yet "tomorrow". Months start at zero, so 2 is March.
test.each([
  ['later today', new Date(2027, 2, 10, 15, 5), 'today at 3:05 PM'],
  ['less than a day ahead, past midnight', new Date(2027, 2, 11, 9, 0), 'tomorrow at 9:00 AM'],
  ['a few hours ago, before midnight', new Date(2027, 2, 9, 23, 59), 'yesterday at 11:59 PM'],
  ['this year', new Date(2027, 2, 12, 0, 0), 'Mar 12 at 12:00 AM'],
  ['another year', new Date(2028, 0, 4, 12, 0), 'Jan 4, 2028 at 12:00 PM'],
])('a check-back %s', (_, time, words) => {
  expect(formatWhen(time, new Date(2027, 2, 10, 10, 0))).toBe(words);
});

test('a private room is answered only by its own agents, and never by hidden ones or those with a job', () => {
  const agent = (id: string, changes: object = {}) => ({ id, agent: {}, ...changes }) as Member;
  const agents = [
    agent('in'),
    agent('shared'),
    agent('hidden', { hidden: true }),
    agent('stand-in', { agent: { job: 'stand_in' } }),
    agent('foreign'),
  ];
  const room = { agents: agents.filter(({ id }) => id !== 'shared').map(({ id }) => ({ memberId: id })) };
  const candidates = (isPrivate: boolean) =>
    answerCandidates(
      { ...room, private: isPrivate } as ConversationRecord,
      agents,
      ({ id }) => id !== 'foreign',
    ).map(({ id }) => id);
  expect(candidates(true)).toEqual(['in']);
  expect(candidates(false)).toEqual(['in', 'shared']);
});

// In the last row ana asked and also manages the agent, so only the status can refuse her.
test.each([
  ['who asked for it', 'pending', 'ana', false, true],
  ["the agent's manager", 'pending', 'ben', true, true],
  ['somebody else', 'pending', 'ben', false, false],
  ['anybody once it runs', 'running', 'ana', true, false],
] as const)('a check-back can be cancelled by %s', (_, status, me, manages, may) => {
  expect(mayCancelFollowup({ status, askedBy: 'ana' } as Followup, me, manages)).toBe(may);
});
