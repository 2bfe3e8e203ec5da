import { readJson, writeJson, writePref } from '#/core/session/preferences';

/** A text that has left its box, and that the server may not have yet. */
interface Unsent {
  text: string;
  /** The time of the newest message there when it was sent; absent when it wasn't, or when that isn't known. */
  after?: string;
}

interface Stored {
  texts: Unsent[];
}

/** By the scope of their drafts: those of this run of the app, and those that an earlier one left behind. */
const places = new Map<string, { leftBehind: Unsent[]; underway: Unsent[] }>();

/**
 * Writes a text down until it has arrived or is back in its box: the phone may end the app at any moment.
 * Returns what lets go of it.
 */
export function keepUnsent(scope: string | null, unsent: Unsent): () => void {
  if (scope === null || !unsent.text.trim()) return () => {};
  const place = open(scope);
  place.underway = [...place.underway, unsent];
  store(scope);
  return () => {
    place.underway = place.underway.filter((other) => other !== unsent);
    store(scope);
  };
}

/** What was on its way from a place when an earlier run of the app ended. Given out once. */
export function takeLeftBehind(scope: string): Unsent[] {
  const place = open(scope);
  const { leftBehind } = place;
  if (leftBehind.length === 0) return leftBehind;
  place.leftBehind = [];
  store(scope);
  return leftBehind;
}

function open(scope: string) {
  let place = places.get(scope);
  if (!place) {
    place = { leftBehind: readJson<Stored>(keyOf(scope), { texts: [] }).texts, underway: [] };
    places.set(scope, place);
  }
  return place;
}

function store(scope: string): void {
  const { leftBehind, underway } = open(scope);
  const texts = [...leftBehind, ...underway];
  if (texts.length > 0) writeJson(keyOf(scope), { texts } satisfies Stored);
  else writePref(keyOf(scope), null);
}

function keyOf(scope: string): string {
  return `unsent:${scope}`;
}
