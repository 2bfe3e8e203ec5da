/*
 * Checks the order and the search of the app list with six apps whose days are chosen so that
 * sorting by date alone would fail.
 */
import type { WorkspaceApp } from '#/core/records/integrations';
import { shownApps } from './shownApps';

const app = (id: string, day: number, fields: Partial<WorkspaceApp> = {}) =>
  ({
    id,
    name: `App ${id}`,
    description: '',
    updatedAt: `2026-03-0${day}`,
    pinned: false,
    ...fields,
  }) as WorkspaceApp;

const APPS = [
  app('old', 1),
  app('new', 5),
  app('pinned', 2, { pinned: true }),
  app('pinned later', 3, { pinned: true, description: 'High water' }),
  app('waiting', 1, { pendingRequestId: 'r', canManage: true }),
  app('waits for others', 4, { pendingRequestId: 'r', canManage: false }),
];

// `waiting` leads despite its early day, but `waits for others` sorts by date. "later high"
// matches across the end of a name and the start of its description.
test.each([
  ['', ['waiting', 'pinned later', 'pinned', 'new', 'waits for others', 'old']],
  [' WATER ', ['pinned later']],
  ['later high', ['pinned later']],
  ['nothing', []],
])('the search "%s"', (search, ids) => {
  expect(shownApps(APPS, search).map(({ id }) => id)).toEqual(ids);
});
