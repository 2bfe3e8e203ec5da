import { readJson, readPref, writeJson, writePref } from '#/core/session/preferences';

/** What the phone keeps of a place, by its scope, until it is sent. */

export function readDraft(scope: string): string {
  return readPref(`draft:${scope}`) ?? '';
}

/** Kept as typed, spaces included; a blank text is no draft. */
export function writeDraft(scope: string, text: string): void {
  writePref(`draft:${scope}`, text.trim() ? text : null);
}

/** A text that has left its box. */
export interface Unsent {
  text: string;
  files?: string[];
  /** The server may have it, in a message newer than this. Absent: it surely hasn't. */
  after?: string;
  /** Messages that read the same and are known to be others. */
  others?: string[];
}

export function readUnsent(scope: string): Unsent[] {
  const { texts } = readJson<{ texts: unknown }>(`unsent:${scope}`, { texts: [] });
  return Array.isArray(texts) ? texts.filter((unsent) => typeof unsent?.text === 'string') : [];
}

export function writeUnsent(scope: string, unsent: Unsent[]): void {
  const texts = unsent.filter(({ text }) => text.trim());
  if (texts.length > 0) writeJson(`unsent:${scope}`, { texts });
  else writePref(`unsent:${scope}`, null);
}
