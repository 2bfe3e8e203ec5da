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
      storeText(place + key, `${at} ${inSmallLetters(json)}`);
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

/**
 * A browser reads all of localStorage before the app gets the first text. A single letter beyond the first
 * 256 would make it store a whole text in twice the room.
 */
function inSmallLetters(json: string): string {
  return json.replace(/[^\0-\xff]/g, (letter) => `\\u${letter.charCodeAt(0).toString(16).padStart(4, '0')}`);
}
