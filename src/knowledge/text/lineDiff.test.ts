/*
 * Checks line comparison and folding by writing each diff as one short string. In the small
 * comparisons a character stands for a line, and a slow reference comparison gives the expected
 * result for every pair from a set of short texts. Texts of 3000 lines then show one search that
 * ends quickly and one that gives up.
 */
import { type DiffLine, foldDiff, lineDiff } from './lineDiff';

const MARKS = { same: ' ', del: '-', add: '+' };
const shown = (diff: DiffLine[]) =>
  diff.map((line) => (line.kind === 'fold' ? `(${line.count})` : MARKS[line.kind] + line.text)).join(' ');
const compare = (before: string, after: string) => lineDiff([...before].join('\n'), [...after].join('\n'));

/** The same comparison in the plain way: a table of how much each two endings have in common. */
function byTable(old: string, now: string): string {
  const common = Array.from({ length: old.length + 1 }, () => new Array<number>(now.length + 1).fill(0));
  const at = (i: number, j: number) => common[i]?.[j] ?? 0;
  for (let i = old.length - 1; i >= 0; i -= 1) {
    for (let j = now.length - 1; j >= 0; j -= 1) {
      const row = common[i] as number[];
      // A cell counts what the endings from `i` and `j` share and needs the cells below and to the
      // right first, so both loops run backwards. The extra row and column of zeros stand for
      // empty endings.
      row[j] = old[i] === now[j] ? at(i + 1, j + 1) + 1 : Math.max(at(i + 1, j), at(i, j + 1));
    }
  }
  const diff: string[] = [];
  let [i, j] = [0, 0];
  while (i < old.length || j < now.length) {
    // Equal lines are taken at once, and a tie deletes: "ab" and "ba" can keep "a" or "b", so "a"
    // goes first.
    if (i < old.length && old[i] === now[j]) {
      diff.push(` ${old[i++]}`);
      j += 1;
    } else if (j === now.length || (i < old.length && at(i + 1, j) >= at(i, j + 1)))
      diff.push(`-${old[i++]}`);
    else diff.push(`+${now[j++]}`);
  }
  return diff.join(' ');
}

test('every pair of short texts compares as by the table of all their lines', () => {
  const texts = ['a'];
  // The loop also visits what it pushes, which makes 1 + 3 + 9 + 27 = 40 texts.
  for (const text of texts) if (text.length < 4) texts.push(`${text}a`, `${text}b`, `${text}c`);
  for (const old of texts) {
    // With different first and last lines, nothing is cut off as unchanged before the comparison.
    for (const now of texts)
      expect(shown(compare(`1${old}2`, `3${now}4`))).toBe(byTable(`1${old}2`, `3${now}4`));
  }
});

test('deletions come first, and what begins and ends alike is unchanged', () => {
  expect(shown(compare('abc', 'axc'))).toBe(' a -b +x  c');
  expect(shown(compare('ab', 'ba'))).toBe('-a  b +a');
  expect(shown(compare('aa', 'aaa'))).toBe(' a  a +a');
  // An empty text still splits into one empty line, which is deleted here.
  expect(shown(lineDiff('', 'a'))).toBe('- +a');
});

const LONG = Array.from({ length: 3000 }, (_, line) => `${line}`);

test('a long text with a few changes from its beginning to its end shows just these', () => {
  const now = LONG.map((line) => (['1', '1500', '2998'].includes(line) ? `${line}!` : line)).join('\n');
  const changes = lineDiff(LONG.join('\n'), now).filter(({ kind }) => kind !== 'same');
  expect(shown(changes)).toBe('-1 +1! -1500 +1500! -2998 +2998!');
});

test('long texts that share their lines in another order are replaced as a whole', () => {
  // Every line occurs in both texts, so none is filtered out, and the search gives up at 334
  // skipped lines: 334 * 3000 is over a million.
  const kinds = lineDiff(LONG.join('\n'), [...LONG].reverse().join('\n')).map(({ kind }) => kind);
  expect([kinds.length, kinds.lastIndexOf('del'), kinds.indexOf('add')]).toEqual([6000, 2999, 3000]);
});

// Two lines stay beside each change: of five between changes 1 is left, too few for a fold, of six
// 2.
test.each([
  ['ten before and after a change', `${'x'.repeat(10)}+${'x'.repeat(10)}`, '(8)  x  x +n  x  x (8)'],
  ['five between changes', '+xxxxx+', '+n  x  x  x  x  x +n'],
  ['six between changes', '+xxxxxx+', '+n  x  x (2)  x  x +n'],
  ['no change', 'xxx', '(3)'],
  ['one line', 'x', ' x'],
])('folds %s', (_, lines, folded) => {
  const diff = [...lines].map(
    (line): DiffLine => (line === '+' ? { kind: 'add', text: 'n' } : { kind: 'same', text: 'x' }),
  );
  expect(shown(foldDiff(diff))).toBe(folded);
});
