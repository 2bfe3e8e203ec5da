import { type Check, listOf } from '#/core/records/check';
import { readCache, writeCache } from '#/core/session/cache';
import { isSame } from './reuse';

/**
 * How many records share a document. Those of a large workspace fill megabytes: one change must not write all
 * of them again, and a start should read few documents.
 */
const BLOCK = 256;

/**
 * Thousands of records in the phone's cache, or only a part of each. A document is written when a part in it
 * has changed.
 */
export function cachedRecords<V>(key: string, check: Check<V>, partOf = (record: V): V => record) {
  const stands = (before: V, after: V) => before === after || isSame(partOf(before), partOf(after));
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
        if (
          before?.length !== block.length ||
          !block.every((record, at) => stands(before[at] as V, record))
        ) {
          writeCache(keyOf(blocks.length), block.map(partOf));
        }
        blocks.push(block);
      }
      written = blocks;
    },
  };
}
