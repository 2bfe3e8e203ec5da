import { readJson, readPref, writeJson, writePref } from '#/core/session/preferences';

/** What the phone keeps of unsent texts and forms, by their scope. */

/** The names of everything that is kept, for signing out. */
const ALL = 'written';

function allNames(): string[] {
  const { names } = readJson<{ names: unknown }>(ALL, { names: [] });
  return Array.isArray(names) ? names.filter((name) => typeof name === 'string') : [];
}

/** How many forms are kept: what many are about is long gone, and nobody opens them again. */
const MOST_FORMS = 200;

function write(name: string, text: string | null): void {
  writePref(name, text);
  const names = allNames();
  if (text === null ? !names.includes(name) : names.at(-1) === name) return;
  const others = names.filter((other) => other !== name);
  if (text !== null) others.push(name);
  const forgotten = others.filter((other) => other.startsWith('form:')).slice(0, -MOST_FORMS);
  for (const old of forgotten) writePref(old, null);
  writeJson(ALL, { names: others.filter((other) => !forgotten.includes(other)) });
}

/** Removes everything that is kept at these scopes. */
export function clearStored(among: (scope: string) => boolean): void {
  for (const name of allNames()) {
    if (among(name.slice(name.indexOf(':') + 1))) write(name, null);
  }
}

export function readDraft(scope: string): string {
  return readPref(`draft:${scope}`) ?? '';
}

/** Kept as typed, spaces included; a blank text is no draft. */
export function writeDraft(scope: string, text: string): void {
  write(`draft:${scope}`, text.trim() ? text : null);
}

/** A field that was changed: what it says now, and what it said before. */
export interface Change {
  to: unknown;
  from: unknown;
}

/** The changed fields of a form. */
export type Filled = Readonly<Record<string, Change>>;

export function readForm(scope: string): Filled {
  const fields = Object.entries(readJson<Record<string, unknown>>(`form:${scope}`, {}));
  return Object.fromEntries(fields.filter((field): field is [string, Change] => isChange(field[1])));
}

export function writeForm(scope: string, filled: Filled): void {
  write(`form:${scope}`, Object.keys(filled).length > 0 ? JSON.stringify(filled) : null);
}

function isChange(value: unknown): value is Change {
  return typeof value === 'object' && value !== null && 'to' in value && 'from' in value;
}

/** A text that has left its box. */
export interface Unsent {
  text: string;
  /** The names of the files that went with the text. The files themselves are gone with the app. */
  files?: string[];
  /** The server may have the text, in a message newer than this time. Absent: it surely hasn't. */
  after?: string;
  /** Messages that read the same and are known to be others. */
  others?: string[];
}

export function readUnsent(scope: string): Unsent[] {
  const { texts } = readJson<{ texts: unknown }>(`unsent:${scope}`, { texts: [] });
  return Array.isArray(texts) ? texts.filter((unsent) => typeof unsent?.text === 'string') : [];
}

export function writeUnsent(scope: string, unsent: Unsent[]): void {
  const texts = unsent.filter(({ text, files = [] }) => text.trim() || files.length > 0);
  write(`unsent:${scope}`, texts.length > 0 ? JSON.stringify({ texts }) : null);
}
