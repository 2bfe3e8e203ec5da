import { readPref, writePref } from '#/core/session/preferences';

const PAUSE_MS = 400;

export function readDraft(scope: string): string {
  return readPref(keyOf(scope)) ?? '';
}

/** Kept as typed, spaces included; a blank text is no draft. */
export function writeDraft(scope: string, text: string): void {
  writePref(keyOf(scope), text.trim() ? text : null);
}

function keyOf(scope: string): string {
  return `draft:${scope}`;
}

/**
 * Keeps one composer's text: once typing pauses, or at once when the composer or the app is left. `aside` is a
 * draft that the composer didn't begin with: it stays, before what is written now.
 */
export function createDraftWriter(aside = '') {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let waiting: { scope: string; text: string } | null = null;

  const flush = () => {
    clearTimeout(timer);
    if (waiting) writeDraft(waiting.scope, joinTexts(aside, waiting.text));
    waiting = null;
  };
  return {
    flush,
    write(scope: string | null, text: string) {
      if (scope === null) return;
      clearTimeout(timer);
      waiting = { scope, text };
      timer = setTimeout(flush, PAUSE_MS);
    },
  };
}

/** The composers on screen, each by the scope of its draft. */
const open = new Map<string, (text: string) => void>();

/** Lets texts that come back to a place into its open composer. Returns what ends that. */
export function receiveReturned(scope: string, receive: (text: string) => void): () => void {
  open.set(scope, receive);
  return () => {
    if (open.get(scope) === receive) open.delete(scope);
  };
}

/** Gives a text that wasn't sent back to its place, after what stands there. */
export function returnToDraft(scope: string, text: string): void {
  const receive = open.get(scope);
  if (receive) receive(text);
  else writeDraft(scope, joinTexts(readDraft(scope), text));
}

export function joinTexts(standing: string, returned: string): string {
  if (!returned.trim()) return standing;
  return standing.trim() ? `${standing}\n${returned}` : returned;
}
