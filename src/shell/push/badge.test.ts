import { badgeOf } from './badge';

jest.mock('#/platform/push', () => ({}));

test.each([
  ['room', 'mentions', 1],
  ['room', 'all', 5],
  ['dm', 'mentions', 5],
  ['dm', 'off', 0],
] as const)('a %s on "%s" with 5 unread and 1 mention adds %i', (kind, notify, expected) =>
  expect(badgeOf({ kind, notify, unread: 5, mentions: 1 })).toBe(expected),
);
