type Field = string | null | undefined;

export type Finder<T> = (records: Iterable<T>, typed: string, most?: number) => T[];

/**
 * Finds records by a part of their words, read as one text; without a part it finds all. For thousands of them
 * and a search with every key: the words of a record are put together once, and again only for a new version of
 * it.
 */
export function createFinder<T extends object>(fieldsOf: (record: T) => readonly Field[]): Finder<T> {
  const words = new WeakMap<T, string>();

  function wordsOf(record: T): string {
    const known = words.get(record);
    if (known !== undefined) return known;
    const joined = fieldsOf(record).filter(Boolean).join(' ').toLowerCase();
    words.set(record, joined);
    return joined;
  }

  return (records, typed, most = Number.POSITIVE_INFINITY) => {
    const part = typed.trim().toLowerCase();
    const found: T[] = [];
    for (const record of records) {
      if (found.length >= most) break;
      if (wordsOf(record).includes(part)) found.push(record);
    }
    return found;
  };
}
