import { readText, writeText } from '#/platform/preferences';
import { readSecure, writeSecure } from '#/platform/secureStore';

/** What the phone can't store or read counts as never stored: no failure here reaches anyone. */
const SECRET = 'wickloft.accounts.v1';

/** The one secure entry: the accounts with their tokens. */
export function readSecret(): string | null {
  return quietly(() => readSecure(SECRET));
}

export function writeSecret(text: string | null): void {
  quietly(() => writeSecure(SECRET, text));
}

/** What the phone had no room for. It lasts as long as the app runs: a typed text may be among it. */
const unstored = new Map<string, string | null>();

export function readPref(name: string): string | null {
  return unstored.has(name) ? (unstored.get(name) ?? null) : quietly(() => readText(`wickloft.${name}`));
}

export function writePref(name: string, value: string | null): void {
  unstored.delete(name);
  try {
    writeText(`wickloft.${name}`, value);
  } catch {
    unstored.set(name, value);
  }
}

/** The stored fields over the defaults. */
export function readJson<T extends object>(name: string, defaults: T): T {
  const text = readPref(name);
  if (!text) return defaults;
  try {
    return { ...defaults, ...JSON.parse(text) };
  } catch {
    return defaults;
  }
}

export function writeJson(name: string, value: unknown): void {
  writePref(name, JSON.stringify(value));
}

function quietly<T>(action: () => T): T | null {
  try {
    return action();
  } catch {
    return null;
  }
}
