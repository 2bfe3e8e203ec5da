/*
 * Checks that a value survives a failed write while the app runs, and that stored JSON goes over
 * the defaults.
 */
import { readText, writeText } from '#/platform/preferences';
import { readJson, readPref, writePref } from './preferences';

jest.mock('#/platform/preferences', () => ({ readText: jest.fn(() => 'old'), writeText: jest.fn() }));

test('what the phone has no room for is still there while the app runs', () => {
  jest.mocked(writeText).mockImplementationOnce(() => {
    throw new Error('disk full');
  });
  writePref('draft:a', 'typed');
  expect(readPref('draft:a')).toBe('typed');
  // This write succeeds and drops the remembered "typed", so the next read asks the mock again,
  // which answers "old".
  writePref('draft:a', null);
  expect(readPref('draft:a')).toBe('old');
});

test.each([
  ['{"items":[1]}', { items: [1], open: true }],
  ['{"items":', { items: [], open: true }],
  ['', { items: [], open: true }],
  [null, { items: [], open: true }],
])('%s over the defaults', (stored, expected) => {
  jest.mocked(readText).mockReturnValue(stored);
  expect(readJson('x', { items: [], open: true })).toEqual(expected);
});
