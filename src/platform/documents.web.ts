import { storeText } from './storing.web';
import type { Documents } from './types';

/** Keeps each document in localStorage as its time, a blank and its JSON text. */
export function openDocuments(name: string): Documents {
  const place = `${name}/`;
  const keys = (prefix = '') =>
    Object.keys(localStorage)
      .filter((key) => key.startsWith(place + prefix))
      .map((key) => key.slice(place.length));
  const stored = (key: string) => localStorage.getItem(place + key);
  const remove = (key: string) => localStorage.removeItem(place + key);
  const writtenAt = (key: string) => Number.parseInt(stored(key) ?? '0', 10);

  return {
    keys,
    read(key) {
      const entry = stored(key);
      return entry === null ? null : entry.slice(entry.indexOf(' ') + 1);
    },
    write(key, json, at) {
      storeText(place + key, `${at} ${json}`);
    },
    clear(prefix) {
      keys(prefix).forEach(remove);
    },
    trim(part, keep) {
      keys()
        .filter((key) => key.includes(part))
        .sort((a, b) => writtenAt(b) - writtenAt(a))
        .slice(keep)
        .forEach(remove);
    },
  };
}
