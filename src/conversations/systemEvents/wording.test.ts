/*
 * Checks the sentences for system events against one small made-up workspace. The tables run
 * through the functions of `./wording` row by row, each row pairing the fields that matter with
 * the exact text expected. They share `names`, which looks people and agents up in `members` and
 * reads everything as Mia, the person with the id "me". The id "gone" is left out of `members` on
 * purpose in several rows, to stand for somebody who no longer exists.
 */
import type { Followup } from '#/core/records/agents';
import type { SystemRecord } from '#/core/records/messages';
import type { HeldStub } from '#/core/records/runs';
import { agent, person } from '#/core/workspace/fixtures';
import { agentScope, followupWords, guidelineWords, heldWords, type Names, peopleWords } from './wording';

const me = person('me', { displayName: 'Mia Berg' });
/**
 * "ann Lee" is in lower case so that the first table can tell the two places of a name apart: "You
 * added ann and Bo" keeps it as written, while "Ann added you" raises its first letter.
 */
const members = new Map(
  [
    me,
    person('ann', { displayName: 'ann Lee' }),
    person('bo', { displayName: 'Bo Ito' }),
    { ...agent('atlas', { ownerMemberId: 'bo' }), displayName: 'Atlas' },
    { ...agent('mine', { ownerMemberId: 'me' }), displayName: 'Mine' },
    { ...agent('hidden'), displayName: 'Hidden', hidden: true },
  ].map((member) => [member.id, member]),
);
/**
 * An unknown or absent id gives no member, but still a display name. That is why "gone" reads as
 * "Removed" once it is cut to a first name.
 */
const names: Names = {
  me,
  member: (id) => members.get(id ?? ''),
  displayName: (id) => members.get(id ?? '')?.displayName ?? 'Removed member',
};

test.each<[SystemRecord, string]>([
  [{ event: 'people_added', actorId: 'me', memberIds: ['ann', 'bo'] }, 'You added ann and Bo'],
  [{ event: 'people_added', actorId: 'ann', memberIds: ['me'] }, 'Ann added you'],
  [{ event: 'people_removed', actorId: 'bo', memberIds: ['gone'] }, 'Bo removed Removed'],
  [{ event: 'person_joined', actorId: 'ann' }, 'Ann joined'],
  [{ event: 'person_left', actorId: 'me' }, 'You left'],
])('%j', (system, words) => expect(peopleWords(system, names)).toBe(words));

// The computer is named only if the agent's owner is known and isn't the reader. Without a scope
// there is no text at all, whoever owns the agent.
test.each([
  ['atlas', 'Sees all', "Sees all · runs on Bo's computer"],
  ['mine', 'Sees all', 'Sees all'],
  ['gone', 'Sees all', 'Sees all'],
  ['atlas', null, undefined],
])('what %s may read, for the scope %j', (agentId, scopeLabel, words) => {
  expect(agentScope({ event: 'agent_joined', agentId, scopeLabel }, names)).toBe(words);
});

test.each<[Partial<HeldStub>, string]>([
  [{ status: 'shared' }, "Atlas's proposal for “Fares” was shared"],
  [{ status: 'discarded' }, "Atlas's proposal for “Fares” was discarded"],
  [{ requesterId: 'me' }, 'Atlas wants to add to “Fares”'],
  [{ kind: 'page' }, 'Atlas wants to create or change “Fares”: it waits for Bo Ito to share it'],
])('knowledge held back: %j', (fields, words) => {
  // A held note that Bo asked for. Each row overrides one field, so the row with "page" still has
  // Bo as the person to wait for.
  const held = {
    id: 'h1',
    status: 'held',
    requesterId: 'bo',
    agentId: 'atlas',
    kind: 'note',
    title: 'Fares',
  };
  expect(heldWords({ ...held, ...fields } as HeldStub, names)).toBe(words);
});

test.each<[Partial<Followup>, string]>([
  [{ status: 'pending' }, 'Atlas will check back tomorrow at 9:00 AM'],
  [{ status: 'running', agentId: 'hidden' }, 'An agent is checking back now'],
  [{ status: 'done', agentId: 'gone' }, 'An agent checked back tomorrow at 9:00 AM'],
  [{ status: 'cancelled', cancelledBy: 'me' }, 'Check-back tomorrow at 9:00 AM cancelled by you'],
  [{ status: 'cancelled' }, 'Check-back tomorrow at 9:00 AM cancelled'],
  [{ status: 'failed' }, "Atlas couldn't check back"],
])('a check-back: %j', (fields, words) => {
  jest.useFakeTimers({ now: new Date(2027, 2, 10, 15) });
  // Both dates are built in local time, so the due time falls on the next calendar day wherever
  // the tests run.
  const followup = { id: 'f1', agentId: 'atlas', dueAt: new Date(2027, 2, 11, 9).toISOString() };
  expect(followupWords({ ...followup, ...fields } as Followup, names, new Date())).toBe(words);
  jest.useRealTimers();
});

test.each<[SystemRecord, string]>([
  [{ event: 'guideline_updated', cleared: true }, 'cleared the guideline for agents'],
  [{ event: 'guideline_updated' }, 'updated the guideline for agents'],
  [{ event: 'responder_changed', agentId: 'atlas' }, 'set @atlas to answer here'],
  [{ event: 'responder_changed', agentId: 'hidden' }, 'set an agent to answer here'],
  [{ event: 'responder_changed', agentId: 'gone' }, 'set agents here to answer only when mentioned'],
])('%j', (system, words) => expect(guidelineWords(system, names)).toBe(words));
