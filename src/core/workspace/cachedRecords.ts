import { type Check, listOf } from '#/core/records/check';
import { readCache, writeCache } from '#/core/session/cache';
import { isSame } from './reuse';

/**
 * How many records share a document. Those of a large workspace fill megabytes: one change must not write all
 * of them again, and a start should read few documents.
 */
const BLOCK = 256;

/** Thousands of records in the phone's cache. Only documents with a record that `differs` are written. */
export function cachedRecords<V>(
  key: string,
  check: Check<V>,
  differs = (before: V, after: V) => !isSame(before, after),
) {
  const keyOf = (index: number) => `${key}|${index}`;
  /** The documents as they stand. The last one is never full, so that it tells where the records end. */
  let written: V[][] = [];

  return {
    /** All of them, or nothing when a document or a part of one is missing. */
    read(): V[] | undefined {
      const blocks: V[][] = [];
      do {
        const stored = readCache<unknown[]>(keyOf(blocks.length));
        const block = listOf(check)(stored);
        if (!block || block.length !== stored?.length) return undefined;
        blocks.push(block);
      } while (blocks.at(-1)?.length === BLOCK);
      written = blocks;
      return blocks.flat();
    },

    write(records: V[]): void {
      const blocks: V[][] = [];
      for (let start = 0; start <= records.length; start += BLOCK) {
        const block = records.slice(start, start + BLOCK);
        const before = written[blocks.length];
        if (before?.length !== block.length || block.some((record, at) => differs(before[at] as V, record))) {
          writeCache(keyOf(blocks.length), block);
        }
        blocks.push(block);
      }
      written = blocks;
    },
  };
}
