import { deleteItemAsync, getItem, setItem } from 'expo-secure-store';

/** What the phone keeps encrypted. Reading and writing may throw. */
export function readSecure(key: string): string | null {
  return getItem(key);
}

/** Null removes the entry; the phone finishes that on its own time. */
export function writeSecure(key: string, value: string | null): void {
  if (value !== null) setItem(key, value);
  else deleteItemAsync(key).catch(() => {});
}
