import { needsAttention } from './attention';

const fine = { paused: false, consecutiveFailures: 0, agentId: 'a' };
const failed = { id: 'r', status: 'failed', createdAt: '' } as const;

test.each([
  ['nothing', fine, null],
  ['a pause that somebody wanted', { ...fine, paused: true, pausedReason: 'manual' }, null],
  [
    'a failure before that pause',
    { ...fine, paused: true, pausedReason: 'manual', lastRun: failed },
    'Its last run failed',
  ],
  [
    'the pause before the lost agent',
    { ...fine, paused: true, pausedReason: 'budget', agentId: null },
    'Paused: it used its budget',
  ],
  [
    'a pause that has ended',
    { ...fine, paused: false, pausedReason: 'failures', consecutiveFailures: 3 },
    null,
  ],
  ['a lost agent', { ...fine, agentId: '' }, 'Its agent was removed'],
] as const)('of an automation that needs a look, it tells %s', (_, automation, reason) =>
  expect(needsAttention(automation)).toBe(reason),
);
