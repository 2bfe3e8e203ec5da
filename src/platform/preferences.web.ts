/*
 * Keeps the texts in `localStorage`, where writing null removes the key.
 */
import { storeText } from './storing.web';

export function readText(key: string): string | null {
  return localStorage.getItem(key);
}

export function writeText(key: string, value: string | null): void {
  if (value !== null) storeText(key, value);
  else localStorage.removeItem(key);
}
