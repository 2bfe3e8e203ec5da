/*
 * Keeps JSON texts by key in one SQLite table, with the time each was written. Every call is
 * synchronous, so a read sees what the write before it stored.
 */
import { openDatabaseSync } from 'expo-sqlite';
import type { Documents } from './types';

export function openDocuments(name: string): Documents {
  const database = openDatabaseSync(name);
  // Writing happens on the thread that draws. With the first two settings it doesn't wait for the disk, but a
  // phone that loses its power may forget the last documents.
  database.execSync(`
    pragma journal_mode = wal;
    pragma synchronous = normal;
    create table if not exists snapshots (
      key text primary key not null,
      json text not null,
      updated_at integer not null
    );
  `);
  return {
    read: (key) =>
      database.getFirstSync<{ json: string }>('select json from snapshots where key = ?', key)?.json ?? null,
    write(key, json, at) {
      // A key has one row: writing it again replaces both text and time, which also makes it newer
      // for trim.
      database.runSync(
        `insert into snapshots (key, json, updated_at) values (?, ?, ?)
         on conflict (key) do update set json = excluded.json, updated_at = excluded.updated_at`,
        key,
        json,
        at,
      );
    },
    // Compares the start of the key letter by letter. With "like", a "_" or "%" in the prefix
    // would match other keys.
    keys: (prefix) =>
      database
        .getAllSync<{ key: string }>(
          'select key from snapshots where substr(key, 1, length(?)) = ?',
          prefix,
          prefix,
        )
        .map(({ key }) => key),
    clear(prefix) {
      database.runSync('delete from snapshots where substr(key, 1, length(?)) = ?', prefix, prefix);
    },
    // The part may stand anywhere in the key. With times 900, 1000 and 80 and two to keep, the
    // inner select names the first two and the third is deleted.
    trim(part, keep) {
      database.runSync(
        `delete from snapshots where instr(key, ?) > 0 and key not in (
           select key from snapshots where instr(key, ?) > 0 order by updated_at desc limit ?
         )`,
        part,
        part,
        keep,
      );
    },
  };
}
