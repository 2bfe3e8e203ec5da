const MOST_LINES = 20_000;

/** A phone stands still over a text of millions of letters in one line. */
const LONGEST_ROW = 1000;

/** Letters that take the room of two. */
const BROAD = /[\u1100-\uFFFF]/g;

export interface TextRow {
  /** Absent where a very long line goes on below itself. */
  number?: number;
  text: string;
}

/** The lines of a text to be drawn one by one, and how many letters the widest has room for. */
export function rowsOf(text: string): { rows: TextRow[]; letters: number } {
  const rows: TextRow[] = [];
  let letters = 0;
  const add = (row: TextRow) => {
    rows.push(row);
    letters = Math.max(letters, row.text.length + (row.text.match(BROAD)?.length ?? 0));
  };
  for (const [index, line] of text.split(/\r?\n/, MOST_LINES).entries()) {
    const whole = line.replaceAll('\t', '    ') || ' ';
    add({ number: index + 1, text: whole.slice(0, LONGEST_ROW) });
    for (let at = LONGEST_ROW; at < whole.length; at += LONGEST_ROW) {
      add({ text: whole.slice(at, at + LONGEST_ROW) });
    }
  }
  return { rows, letters };
}
