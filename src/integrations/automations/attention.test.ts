/*
 * Checks that the reason, the status pill and the urgency of an automation agree on one cause when
 * several apply at once.
 */
import { isUrgent, needsAttention } from './attention';
import { statusOf } from './status';

/**
 * Has neither a last run nor a budget, so each row adds just what it is about.
 */
const fine = { paused: false, consecutiveFailures: 0, agentId: 'a' };
const ran = (status: 'failed' | 'pending') => ({ id: 'r', status, createdAt: '' });
const over = { runs: 1, minutes: 1, state: 'over' as const };
const byHand = { ...fine, paused: true, pausedReason: 'manual' as const };

// A pause by hand gives no reason itself, so an earlier failure still shows, yet without urgency.
// A reason left over from an ended pause is ignored because `paused` is false. An empty `agentId`
// counts as lost, just as null does.
test.each([
  ['nothing', fine, null, 'On', false],
  ['a pause that somebody wanted', byHand, null, 'Paused', false],
  [
    'a failure before that pause',
    { ...byHand, lastRun: ran('failed') },
    'Its last run failed',
    'Paused',
    false,
  ],
  [
    'the pause before the lost agent',
    { ...fine, paused: true, pausedReason: 'budget' as const, agentId: null },
    'Paused: it used its budget',
    'Paused: budget',
    true,
  ],
  [
    'a pause that has ended',
    { ...fine, pausedReason: 'failures' as const, consecutiveFailures: 3 },
    null,
    'On',
    false,
  ],
  [
    'a lost agent while it still runs',
    { ...fine, agentId: '', lastRun: ran('pending') },
    'Its agent was removed',
    'Running',
    false,
  ],
  ['a failure', { ...fine, lastRun: ran('failed') }, 'Its last run failed', 'Needs a look', false],
  ['a used budget', { ...fine, budgetUse: over }, 'Over its budget', 'Over budget', true],
])('of an automation with %s, it tells what matters most', (_, automation, reason, pill, urgent) => {
  expect(needsAttention(automation)).toBe(reason);
  expect(statusOf(automation).text).toBe(pill);
  expect(isUrgent(automation)).toBe(urgent);
});
