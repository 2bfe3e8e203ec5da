/** The most rows that a table shows. */
export const CSV_ROWS = 500;

/** Reads separated values. Quotes hold separators, line breaks and, doubled, quotes. */
export function parseCsv(text: string, separator = ',', most = CSV_ROWS): string[][] {
  const rows: string[][] = [];
  let row: string[] = [];
  let field = '';
  let quoted = false;
  const marks = new RegExp(`["\\r\\n${separator}]`, 'g');

  for (let at = 0; at < text.length && rows.length < most; at += 1) {
    // All up to the next mark at once: a field may be as long as the file.
    const start = at;
    marks.lastIndex = at;
    at = quoted ? text.indexOf('"', at) : (marks.exec(text)?.index ?? -1);
    if (at < 0) at = text.length;
    field += text.slice(start, at);

    const mark = text[at];
    if (quoted) {
      if (text[at + 1] === '"') {
        field += '"';
        at += 1;
      } else quoted = false;
    } else if (mark === '"') {
      if (field) field += mark;
      else quoted = true;
    } else if (mark === separator) {
      row.push(field);
      field = '';
    } else if (mark) {
      rows.push([...row, field]);
      row = [];
      field = '';
      if (mark === '\r' && text[at + 1] === '\n') at += 1;
    }
  }
  if (rows.length < most && (field || row.length > 0)) rows.push([...row, field]);
  return rows;
}
