/**
 * A map that never changes: `put` and `drop` give a new one that shares nearly everything with the old.
 * One message in a workspace of thousands of members and conversations then costs what it costs in a
 * small one. Keys keep the order in which they first came.
 */
const CHUNK = 32;

const EMPTY = Symbol('empty');
type Held<V> = V | typeof EMPTY;
type Place<V> = Held<V> | Later<V>;

/** Stands for a value that is made when somebody first looks at it; undefined counts as absent. */
export class Later<V> {
  private made: Held<V> | undefined;

  constructor(private readonly make: () => V | undefined) {}

  value(): Held<V> {
    this.made ??= this.make() ?? EMPTY;
    return this.made;
  }
}

class RecordMap<V> implements ReadonlyMap<string, V> {
  constructor(
    /** Each key's place. Shared with newer versions, which only add to it. */
    readonly places: Map<string, number>,
    readonly chunks: readonly (readonly Place<V>[])[],
    /** How many places this version has, those of dropped keys included. */
    readonly length: number,
    readonly size: number,
  ) {}

  /** What the map holds for a key: a `Later` as it is, without making its value. */
  place(key: string): Place<V> {
    const place = this.places.get(key);
    if (place === undefined || place >= this.length) return EMPTY;
    return this.chunks[Math.floor(place / CHUNK)]?.[place % CHUNK] ?? EMPTY;
  }

  private at(key: string): Held<V> {
    return held(this.place(key));
  }

  get(key: string): V | undefined {
    const value = this.at(key);
    return value === EMPTY ? undefined : value;
  }

  has(key: string): boolean {
    return this.at(key) !== EMPTY;
  }

  *entries(): MapIterator<[string, V]> {
    for (const [key, place] of this.places) {
      // Newer versions added the keys from here on.
      if (place >= this.length) return;
      const value = this.at(key);
      if (value !== EMPTY) yield [key, value];
    }
  }

  *keys(): MapIterator<string> {
    for (const [key, place] of this.places) {
      if (place >= this.length) return;
      if (this.place(key) !== EMPTY) yield key;
    }
  }

  *values(): MapIterator<V> {
    for (const chunk of this.chunks) {
      for (const place of chunk) {
        const value = held(place);
        if (value !== EMPTY) yield value;
      }
    }
  }

  [Symbol.iterator](): MapIterator<[string, V]> {
    return this.entries();
  }

  forEach(callback: (value: V, key: string, map: ReadonlyMap<string, V>) => void): void {
    for (const [key, value] of this) callback(value, key, this);
  }

  with(key: string, value: Held<V>): RecordMap<V> {
    const before = this.at(key);
    if (before === value) return this;
    const size = this.size + Number(value !== EMPTY) - Number(before !== EMPTY);
    const known = this.places.get(key);
    if (known !== undefined && known < this.length) {
      return new RecordMap(this.places, this.replaced(known, value), this.length, size);
    }
    // If another version has added keys to the list that both share, this one goes on with a copy.
    const places =
      this.places.size === this.length ? this.places : new Map([...this.places].slice(0, this.length));
    places.set(key, this.length);
    return new RecordMap(places, this.replaced(this.length, value), this.length + 1, size);
  }

  private replaced(place: number, value: Held<V>): readonly (readonly Place<V>[])[] {
    const chunks = this.chunks.slice();
    const chunk = (chunks[Math.floor(place / CHUNK)] ?? []).slice();
    chunk[place % CHUNK] = value;
    chunks[Math.floor(place / CHUNK)] = chunk;
    return chunks;
  }
}

function held<V>(place: Place<V>): Held<V> {
  return place instanceof Later ? place.value() : place;
}

export function mapOf<V>(entries: Iterable<readonly [string, V | Later<V>]>): ReadonlyMap<string, V> {
  const places = new Map<string, number>();
  const chunks: Place<V>[][] = [];
  for (const [key, value] of entries) {
    const place = places.get(key) ?? places.size;
    if (place === places.size) places.set(key, place);
    const index = Math.floor(place / CHUNK);
    const chunk = chunks[index] ?? [];
    chunk[place % CHUNK] = value;
    chunks[index] = chunk;
  }
  return new RecordMap(places, chunks, places.size, places.size);
}

export function mapById<V extends { id: string }>(records: Iterable<V>): ReadonlyMap<string, V> {
  return mapOf(Array.from(records, (record) => [record.id, record] as const));
}

export function put<V>(map: ReadonlyMap<string, V>, key: string, value: V): ReadonlyMap<string, V> {
  return shared(map).with(key, value);
}

export function drop<V>(map: ReadonlyMap<string, V>, key: string): ReadonlyMap<string, V> {
  return shared(map).with(key, EMPTY);
}

/**
 * Tells each place at which two versions differ, with what it held and what it holds now. Costs what has
 * changed, not what there is.
 */
export function eachChange<V>(
  before: ReadonlyMap<string, V>,
  after: ReadonlyMap<string, V>,
  tell: (place: number, old: V | undefined, now: V | undefined) => void,
): void {
  const [{ chunks: old }, { chunks: now }] = [shared(before), shared(after)];
  for (let index = 0; index < Math.max(old.length, now.length); index++) {
    if (old[index] === now[index]) continue;
    for (let rest = 0; rest < CHUNK; rest++) {
      const [was, is] = [valueIn(old[index], rest), valueIn(now[index], rest)];
      if (was !== is) tell(index * CHUNK + rest, was, is);
    }
  }
}

/** The keys at which two versions differ. A value that isn't made yet counts as unchanged. */
export function changedKeys<V>(before: ReadonlyMap<string, V>, after: ReadonlyMap<string, V>): string[] {
  const [old, now] = [shared(before), shared(after)];
  return [...new Set([...old.keys(), ...now.keys()])].filter((key) => old.place(key) !== now.place(key));
}

function valueIn<V>(chunk: readonly Place<V>[] | undefined, index: number): V | undefined {
  const place = chunk?.[index];
  const value = place === undefined ? EMPTY : held(place);
  return value === EMPTY ? undefined : value;
}

function shared<V>(map: ReadonlyMap<string, V>): RecordMap<V> {
  return (map instanceof RecordMap ? map : mapOf(map)) as RecordMap<V>;
}
