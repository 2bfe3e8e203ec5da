/*
 * Runs typed texts through one finder over two records.
 */
import { createFinder } from './finder';

const people = [
  { name: 'Ana Lima', handle: 'ana', purpose: null },
  { name: 'Scout', handle: 'scout', purpose: 'Research' },
];
const find = createFinder<(typeof people)[number]>(({ name, handle, purpose }) => [name, handle, purpose]);

// "LIMA ANA" matches across fields: name and handle are joined as "ana lima ana".
test.each([
  [' LIMA ANA ', ['ana']],
  ['scout research', ['scout']],
  ['  ', ['ana', 'scout']],
  ['ben', []],
])('"%s" finds %j', (typed, handles) => {
  expect(find(people, typed).map(({ handle }) => handle)).toEqual(handles);
});
