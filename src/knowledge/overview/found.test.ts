/*
 * Checks how marked snippets are split, also with an unclosed or unopened mark.
 */
import { withHits } from './found';

test.each([
  ['a «boat» and a «tide».', ['a ', 'boat', ' and a ', 'tide', '.']],
  ['«boat', ['«boat']],
  ['boat» «tide»', ['boat» ', 'tide', '']],
])('%s', (snippet, pieces) => {
  expect(withHits(snippet)).toEqual(pieces);
});
