import { Storage } from 'expo-sqlite/kv-store';

/** Small texts kept between runs. Reading and writing may throw. */
export function readText(key: string): string | null {
  return Storage.getItemSync(key);
}

export function writeText(key: string, value: string | null): void {
  if (value !== null) Storage.setItemSync(key, value);
  else Storage.removeItemSync(key);
}
