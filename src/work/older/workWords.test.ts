/*
 * Feeds factsLine one row per table case and compares the whole line that comes back. Each case
 * lays its own fields over a plain row and NOTHING, so only the facts it names can turn up. The
 * day and the workspace are fixed, which keeps day words and owners the same on every run.
 */
import type { WorkRow } from '#/core/records/work';
import type { Member } from '#/core/records/workspace';
import { row, todo } from '../fixtures';
import { factsLine } from './workWords';

/**
 * Months count from 0, so this is noon on 10 March 2027, local time. The done case ends at noon on
 * the 9th and so reads Yesterday.
 */
const TODAY = new Date(2027, 2, 10, 12);
const scout = { id: 'scout', displayName: 'Scout' } as Member;
const around = {
  me: { id: 'ana' } as Member,
  // Finds nobody for an undefined id, so a row without an agent says nothing of one.
  member: (id: string | null | undefined) => (id === 'scout' ? scout : undefined),
};

/**
 * One attempt counts as nothing to tell, as factsLine mentions attempts from 2 on.
 */
const NOTHING = { attempts: 1, delegated: 0, hasEvidence: false, overlaps: 0 };
const withScout = {
  ...row('1'),
  task: todo('1', { agent: { memberId: 'scout', state: 'none', handedBy: 'ana' } }),
};
/**
 * The viewer is ana. As the owner she reads "Ana's brother's Mac" as "your Mac", since the greedy
 * pattern cuts up to the last 's. With ben as owner, or on a server, the full name stays.
 */
const on = (computerName: string, ownerId: string, serverHosted = false) => ({
  ...withScout,
  runsOn: { computerName, ownerId, serverHosted },
});

test.each<[string, Partial<WorkRow>]>([
  ['', {}],
  ['Scout on your Laptop', on("Ana's Laptop", 'ana')],
  ["Scout on Ana's Laptop", on("Ana's Laptop", 'ben')],
  ['Scout on your Mac', on("Ana's brother's Mac", 'ana')],
  ["Scout on Ana's Runner", on("Ana's Runner", 'ana', true)],
  [
    'Boats · 2 attempts · asked 3 more · handed in',
    { projectName: 'Boats', attempts: 2, delegated: 3, hasEvidence: true },
  ],
  ['changes files another task changes too', { overlaps: 1 }],
  ['changes files 3 other tasks change too', { overlaps: 3 }],
  [
    'done Yesterday',
    { task: todo('1', { status: 'done', completedAt: new Date(2027, 2, 9, 12).toISOString() }) },
  ],
])('a row tells "%s"', (line, fields) => {
  expect(factsLine({ ...row('1'), ...NOTHING, ...fields }, around as never, TODAY)).toBe(line);
});
