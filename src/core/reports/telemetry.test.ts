/*
 * Starts telemetry with the platform modules mocked, takes the two filters it hands to the crash
 * reporter and runs them on made-up crash data.
 */
import { startCrashReports } from '#/platform/crashReports';
import type { CrashFilters } from '#/platform/types';
import { startTelemetry } from './telemetry';

jest.mock('#/platform/crashReports', () => ({ startCrashReports: jest.fn() }));
// Must be truthy, or startTelemetry skips startCrashReports and there are no filters to take.
jest.mock('#/platform/device', () => ({ crashKey: 'key' }));
// Throws before the crash reporter's turn, so the test passes only while configure swallows the
// failure.
jest.mock('#/platform/observe', () => ({
  configureTraces: () => {
    throw new Error('not on this phone');
  },
}));

test('what leaves the phone after a crash tells nothing of the person', () => {
  startTelemetry();
  const [, filters] = jest.mocked(startCrashReports).mock.lastCall as [string, CrashFilters];
  expect(filters.trace({ category: 'fetch', message: 'GET' })).toBeNull();
  expect(
    filters.trace({ category: 'navigation', message: 'to https://a.example/b', data: { to: 'x' } }),
  ).toEqual({ category: 'navigation', message: 'to [address]' });
  // The exception without a value must come through unchanged.
  expect(
    filters.event({
      message: 'plan.pdf is gone',
      exception: { values: [{ value: 'no https://a.example' }, {}] },
      request: {},
      user: { id: '1' },
      extra: {},
    }),
  ).toEqual({ message: '[file] is gone', exception: { values: [{ value: 'no [address]' }, {}] } });
});
