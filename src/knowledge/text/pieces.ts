/** More than a screen shows. */
const ENOUGH = 60;

const FENCE = /^\s*(`{3,}|~{3,})(.*)/;

/** After an empty line it begins something new, and isn't a part of the list or the code above. */
const BEGINS = /^(?![-*+] |\d+[.)] |\s)/;

/** Links may have their addresses anywhere in a text: each piece needs them all. */
const ADDRESS = /^ {0,3}\[[^\]\n]+\]: *\S+(?: +(?:"[^"\n]*"|'[^'\n]*'|\([^)\n]*\)))? *$/gm;

/** Cuts a long Markdown text where its parts read the same one by one as together. */
export function piecesOf(markdown: string): string[] {
  const pieces: string[][] = [[]];
  let fence = '';
  let afterEmpty = false;
  for (const line of markdown.split('\n')) {
    const piece = pieces.at(-1) as string[];
    if (piece.length >= ENOUGH && afterEmpty && !fence && BEGINS.test(line)) pieces.push([line]);
    else piece.push(line);
    afterEmpty = line.trim() === '';
    const [, marks = '', rest = ''] = FENCE.exec(line) ?? [];
    if (!fence) fence = marks;
    else if (marks.startsWith(fence) && !rest.trim()) fence = '';
  }
  if (pieces.length === 1) return [markdown];
  const addresses = (markdown.match(ADDRESS) ?? []).join('\n');
  return pieces.map((lines) => lines.join('\n') + (addresses && `\n\n${addresses}`));
}
