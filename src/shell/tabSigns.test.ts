/*
 * Checks the sum behind the activity badge on a hand-made state.
 */
import type { WorkspaceState } from '#/core/workspace/state';
import { createTabSigns } from './tabSigns';

test('what waits is counted once: approvals, undecided permissions and mentions', () => {
  const state = {
    approvals: [{}, {}],
    permissions: [{ status: 'pending' }, { status: 'allowed' }],
    conversations: new Map([
      ['a', { mentions: 1 }],
      ['b', { mentions: 2 }],
    ]),
  } as unknown as WorkspaceState;
  // 2 approvals, 1 pending permission and 1 + 2 mentions; the allowed permission adds nothing.
  expect(createTabSigns().activity(state)).toBe(6);
});
