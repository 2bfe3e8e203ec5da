import { isSame } from '#/core/workspace/reuse';

/**
 * With more changes than that, parsing the whole text is quicker. To see that a record is gone takes a search
 * through the whole rest.
 */
const MOST = { changed: 200, gone: 10 };

/**
 * The list that `text` holds, with the records of an earlier one wherever both texts say the same. Undefined when
 * they are too different, or no such lists.
 */
export function parseChanged(records: unknown, earlier: string, text: string): unknown[] | undefined {
  // A phone gives what it has when the connection breaks half-way.
  if (!Array.isArray(records) || records.length === 0 || text[0] !== '[' || text.at(-1) !== ']') return;
  const heads = records.map(headOf);
  const list: unknown[] = [];
  let [from, at, changed, gone] = [1, 1, 0, 0];
  try {
    for (const [index, record] of records.entries()) {
      const next =
        index + 1 < heads.length ? earlier.indexOf(heads[index + 1] ?? '', from + 1) : earlier.length;
      if (next < 0 || !heads[index]) return;
      const told = earlier.slice(from, next);
      from = next;
      if (!text.startsWith(told, at)) {
        changed += 1;
        // A text that begins like a record may also stand inside of one.
        if (changed > MOST.changed || !isSame(recordsIn(told), [record])) return;
        const here = text.indexOf(heads[index], at);
        if (here < 0) {
          gone += 1;
          if (gone > MOST.gone) return;
          continue;
        }
        if (here > at) list.push(...recordsIn(text.slice(at, here)));
        at = here;
        // A changed record is parsed with all that comes before the next known one.
        if (!text.startsWith(told, at)) continue;
      }
      list.push(record);
      at += told.length;
    }
    if (at < text.length) list.push(...recordsIn(text.slice(at)));
    return list;
  } catch {
    return undefined;
  }
}

/** How a record's text begins, by which it is found; empty when that doesn't tell it from others. */
function headOf(record: unknown): string {
  const [first] = Object.entries(record ?? {});
  if (typeof first?.[1] !== 'string') return '';
  return `{${JSON.stringify(first[0])}:${JSON.stringify(first[1])}`;
}

/** Parses whole records, each with the comma or bracket that follows it in a list. */
function recordsIn(part: string): unknown[] {
  return JSON.parse(`[${part.slice(0, -1)}]`);
}
