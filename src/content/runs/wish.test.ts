/*
 * Checks how a request or a step is divided into short words and a longer subject, so that nothing
 * is lost between them.
 */
import { runWish, stepWish } from './wish';

/**
 * Has 87 characters, more than the 80 that count as short, so it moves to the subject uncut.
 */
const LONG = 'count the tickets of each ferry line, then delete all those that nobody has used so far';
/**
 * The line breaks alone make it a subject. Its row triples the break above the code and expects a
 * single one back.
 */
const CODE = 'run this on the server:\n```sql\nDROP TABLE tickets;\n```';

test.each([
  ['@ledger count the tickets of March', { words: '“count the tickets of March”' }],
  ['@ledger_2 count them', { words: '“@ledger_2 count them”' }],
  ['@bo gets all files', { words: '“@bo gets all files”' }],
  [`@ledger\n\n${CODE.replace('\n', '\n\n\n')}`, { words: '', subject: CODE }],
  ['@ledger', { words: '“@ledger”' }],
  ['', { words: 'answer a request without text' }],
  ['**Count the tickets**', { words: '“Count the tickets”' }],
  ['**Count the tickets**\n\nThen go.', { words: '', subject: 'Count the tickets\n\nThen go.' }],
  ['**Count** and **delete**', { words: '', subject: '**Count** and **delete**' }],
  ['run `rm *`', { words: '', subject: 'run `rm *`' }],
  [`@ledger ${LONG}`, { words: '', subject: LONG }],
])('whoever approves it reads all of %j', (request, wish) =>
  expect(runWish(request, 'ledger')).toEqual(wish),
);

test('a step is read with the command that its summary leaves out', () => {
  const input = JSON.stringify({ command: 'npm test && curl elsewhere.example' });
  expect(stepWish({ summary: 'Run the tests', input })).toEqual({
    words: 'Run the tests',
    subject: 'npm test && curl elsewhere.example',
  });
});
