/*
 * Checks how sharing choices are counted and turned into a request, and how unsaved choices fare
 * when the agent's record changes. The table covers the plain functions. The last test mounts the
 * hook in a component that draws nothing and plays both the server's answer and the workspace
 * event by hand, to control which comes first.
 */
import { act } from '@testing-library/react-native';
import { useState } from 'react';
import type { AgentInfo } from '#/core/records/agents';
import type { Member } from '#/core/records/workspace';
import type { WorkspaceContext } from '#/core/workspace/context';
import { agent } from '#/core/workspace/fixtures';
import { createCalls, createPlace } from '#/core/workspace/testing';
import type { Agent } from '../draft';
import { changeCount, type SharingChoices, savedSharing, sharingBody } from './choices';
import { useSharingEdits } from './useSharingEdits';

const saved = {
  shareMode: 'people',
  shares: [
    { memberId: 'luca', permission: 'manage' },
    { memberId: 'gone', permission: 'use' },
  ],
  requireApproval: true,
} as const satisfies Partial<AgentInfo>;

/**
 * `as const` makes the shares readonly, so they are spread into a new array that the record type
 * accepts.
 */
const ledger = agent('ledger', { ...saved, shares: [...saved.shares] }) as Agent;

// Mode and people count as one change: going to everyone and clearing the shares gives 1. A new
// approval adds another, except under `private`, where it is not counted. The last two rows expect
// no people in the body although the choice still holds both saved shares.
test.each<[string, Partial<SharingChoices>, count: number, people: number, asks: boolean]>([
  ['nothing', {}, 0, 2, true],
  [
    'the same people in another order',
    {
      shares: new Map([
        ['gone', 'use'],
        ['luca', 'manage'],
      ]),
    },
    0,
    2,
    true,
  ],
  ['one person less', { shares: new Map([['luca', 'manage']]) }, 1, 1, true],
  ['everyone, with people chosen before', { mode: 'everyone', shares: new Map() }, 1, 0, true],
  ['only the owner, who asks nobody', { mode: 'private', approval: 'auto' }, 1, 0, false],
  ['everyone at once', { mode: 'everyone', approval: 'auto' }, 2, 0, false],
])('%s', (_, choice, count, people, asks) => {
  const before = savedSharing(ledger.agent);
  const chosen = { ...before, ...choice };
  expect(changeCount(chosen, before)).toBe(count);
  const body = sharingBody(chosen);
  expect([body.people.length, body.requireApproval]).toEqual([people, asks]);
});

let sharing: ReturnType<typeof useSharingEdits>;
let show: (member: Member) => void;

/**
 * Hands the state setter and the hook's latest result to the test, which reads `sharing` anew
 * after each `act`.
 */
function Sharing() {
  const [shown, setShown] = useState<Member>(ledger);
  show = setShown;
  sharing = useSharingEdits(shown as Agent);
  return null;
}

test('what others save replaces the choices; a save keeps those made since it began', async () => {
  const calls = createCalls();
  const api = calls.api('shareAgent') as unknown as WorkspaceContext['api'];
  await createPlace([], { api, upsertMember: async (member) => show(await member) }).show(<Sharing />);
  const choose = (choice: Partial<SharingChoices>) => act(async () => sharing.change(choice));
  const everyone = { ...ledger, agent: { ...ledger.agent, shareMode: 'everyone', shares: [] } } as Member;

  // No save is running, so the incoming record discards `private` and the saved mode `people`
  // returns.
  await choose({ mode: 'private' });
  await act(async () => show({ ...ledger, agent: { ...ledger.agent, requireApproval: false } }));
  expect(sharing.chosen).toMatchObject({ mode: 'people', approval: 'auto' });

  await act(async () => show(ledger));
  await choose({ mode: 'everyone' });
  // Not awaited, because the save can't finish until `calls.answer` below. That leaves time to
  // choose the approval while it runs.
  await act(async () => void sharing.save());
  await choose({ approval: 'auto' });
  // The event is often quicker than the answer.
  await act(async () => show(everyone));
  await calls.answer('shareAgent', everyone);
  // The mode now comes from the record and the approval from the edit that was kept, so one change
  // is left to save.
  expect(sharing.chosen).toMatchObject({ mode: 'everyone', approval: 'auto' });
  expect(sharing.count).toBe(1);
});
