/*
 * Checks the wording and order of reactors, including an empty name, which is dropped before the
 * others are counted.
 */
import { reactorIds, reactorsLine } from './reactors';

test.each([
  [[], false, 'No one yet'],
  [[], true, 'You'],
  [['Ben'], true, 'You and Ben'],
  [['Ben', '', 'Cy'], false, 'Ben and Cy'],
  [['Ben', 'Cy'], true, 'You, Ben and 1 other'],
  [['Ben', 'Cy', 'Di'], true, 'You, Ben and 2 others'],
])('%j, the user too: %s', (names, mine, line) => expect(reactorsLine(names, mine)).toBe(line));

// Without the user in the list, the order stays as it came.
test('the user comes first among those who reacted', () => {
  expect(reactorIds(['ben', 'ana', 'cy'], 'ana')).toEqual(['ana', 'ben', 'cy']);
  expect(reactorIds(['ben', 'cy'], 'ana')).toEqual(['ben', 'cy']);
});
