/*
 * Checks parseCsv on small texts: quoted, unquoted and empty fields, the three kinds of line
 * break, another separator and the limit of rows.
 */
import { CSV_ROWS, parseCsv } from './csv';

// A lone pair of quotes gives no row, since the text ends with an empty field and nothing before
// it; after a comma the first empty field is already in the row, so both count.
test.each([
  ['', []],
  [
    'a,b\nc,d\n',
    [
      ['a', 'b'],
      ['c', 'd'],
    ],
  ],
  ['a,"b,c",d', [['a', 'b,c', 'd']]],
  ['"x""y"', [['x"y']]],
  ['""', []],
  ['"",""', [['', '']]],
  ['"a"b,c"d"', [['ab', 'c"d"']]],
  ['a,', [['a', '']]],
  ['a\n\nb', [['a'], [''], ['b']]],
  ['a\r\nb\rc', [['a'], ['b'], ['c']]],
  ['a,"b\nc,d', [['a', 'b\nc,d']]],
])('%j', (text, rows) => expect(parseCsv(text)).toEqual(rows));

test('tabs part the fields where they are asked to', () =>
  expect(parseCsv('a,b\t"c\td"', '\t')).toEqual([['a,b', 'c\td']]));

test('nothing after the last row that is shown is read', () => {
  const lines = Array.from({ length: 600 }, (_, line) => `${line},x`);
  expect(parseCsv(lines.join('\n'))).toHaveLength(CSV_ROWS);
  expect(parseCsv(lines.slice(0, CSV_ROWS).join('\n'))).toHaveLength(CSV_ROWS);
  expect(parseCsv('a\nb,c', ',', 1)).toEqual([['a']]);
});
