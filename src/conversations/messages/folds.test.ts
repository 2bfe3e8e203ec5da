/*
 * Tries the estimate on both sides of its ten lines: five sentences, 130 letters, count as seven.
 */
import { isShort } from './folds';

test.each([
  ['a word', 'Yes.', true],
  ['a few sentences', 'The build is green again. '.repeat(5), true],
  ['one long paragraph', 'The build is green again. '.repeat(40), false],
  ['many short lines', '- tea\n'.repeat(30), false],
])('%s needs no measuring: %s', (_, text, short) => expect(isShort(text)).toBe(short));
