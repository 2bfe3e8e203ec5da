import { readText } from '#/platform/preferences';
import { readJson } from './preferences';

jest.mock('#/platform/preferences', () => ({ readText: jest.fn() }));

test.each([
  ['{"items":[1]}', { items: [1], open: true }],
  ['{"items":', { items: [], open: true }],
  ['', { items: [], open: true }],
  [null, { items: [], open: true }],
])('%s over the defaults', (stored, expected) => {
  jest.mocked(readText).mockReturnValue(stored);
  expect(readJson('x', { items: [], open: true })).toEqual(expected);
});
