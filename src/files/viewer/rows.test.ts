/*
 * Checks how a text is cut into numbered rows.
 */
import { rowsOf } from './rows';

test('lines keep their numbers, also below one that is too long to be drawn at once', () => {
  // The tab counts as four spaces and a lone `\r` breaks no line: 9 + 4 + 1 = 14.
  const { rows, letters } = rowsOf(`one\r\n\n${'x'.repeat(2500)}\nlast\rline\t.`);
  expect(rows.map(({ number, text }) => [number, text.length])).toEqual([
    [1, 3],
    [2, 1],
    [3, 1000],
    [undefined, 1000],
    [undefined, 500],
    [4, 14],
  ]);
  expect(letters).toBe(1000);
});

test('letters that are twice as broad have room', () => expect(rowsOf('港の時刻').letters).toBe(8));
