/*
 * Checks the short line and the full details told of a failure, including what is cut or masked.
 */
import { crashDetails, crashSummary } from './crashReport';

const NOTHING = 'Something went wrong while drawing this screen.';

// The limit applies after trimming: 120 repeats leave 239 characters and stay whole, while 150
// leave 299, of which 237 are kept before the ellipsis.
test.each([
  [new Error('  Row 4 is missing \n at List'), 'Row 4 is missing'],
  ['just a text', 'just a text'],
  [new Error(' \n '), NOTHING],
  [null, NOTHING],
  [{ message: 'not an error' }, NOTHING],
  [new Error('x '.repeat(120)), `${'x '.repeat(119)}x`],
  [new Error('x '.repeat(150)), `${'x '.repeat(118)}x…`],
  [new Error('No answer from https://team.example/secret?q=1'), 'No answer from [address]'],
])('%p is told as %p', (failure, expected) => expect(crashSummary(failure)).toBe(expected));

test('the details leave out what could name a person or a place', () => {
  const failure = new Error('Broken');
  failure.stack = 'at draw (https://team.example/app)\n';
  expect(crashDetails(failure, null)).toBe('Broken\nat draw ([address])');
  expect(crashDetails(failure, '\n  at Row of plan.pdf\n')).toBe(
    'Broken\nat draw ([address])\n\nComponent stack:\n\n  at Row of [file]',
  );
});
