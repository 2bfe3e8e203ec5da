/** Lines of a piece: more than a screen shows. */
const ENOUGH = 60;

const FENCE = /^\s*(`{3,}|~{3,})(.*)/;

const ITEM = /^[-*+] /;

/** A line that begins something new after an empty one, and isn't a part of the list or code above. */
const BEGINS = /^(?![-*+] |\d+[.)] |\s)/;

/**
 * Links may have their addresses anywhere in a text: each piece needs them all. No match runs past a line
 * break of any kind, since the search begins anew after each.
 */
const ADDRESS =
  /^ {0,3}\[[^\]\n\r\u2028\u2029]+\]: *\S+(?: +(?:"[^"\n\r\u2028\u2029]*"|'[^'\n\r\u2028\u2029]*'|\([^)\n\r\u2028\u2029]*\)))? *$/gm;

export interface Piece {
  text: string;
  /** What the piece before ends with: "item" when this one goes on with its list. Absent for the first. */
  after?: 'item' | 'block';
}

/** Cuts a long Markdown text where its parts read the same one by one as together. */
export function piecesOf(markdown: string): Piece[] {
  const pieces: { lines: string[]; after?: Piece['after'] }[] = [{ lines: [] }];
  let fence = '';
  let afterEmpty = false;
  let inList = false;
  for (const line of markdown.split('\n')) {
    const piece = pieces.at(-1) as (typeof pieces)[number];
    const begins = !fence && afterEmpty && BEGINS.test(line);
    const goesOn = !fence && inList && ITEM.test(line);
    if (piece.lines.length >= ENOUGH && (begins || goesOn)) {
      pieces.push({ lines: [line], after: goesOn ? 'item' : 'block' });
    } else piece.lines.push(line);

    afterEmpty = line.trim() === '';
    inList = !begins && (inList || (!fence && ITEM.test(line)));
    const [, marks = '', rest = ''] = FENCE.exec(line) ?? [];
    if (!fence) fence = marks;
    else if (marks.startsWith(fence) && !rest.trim()) fence = '';
  }
  if (pieces.length === 1) return [{ text: markdown }];
  const addresses = (markdown.match(ADDRESS) ?? []).join('\n');
  return pieces.map(({ lines, after }) => ({
    text: lines.join('\n') + (addresses && `\n\n${addresses}`),
    after,
  }));
}
