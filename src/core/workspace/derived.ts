import { drop, eachChange, mapOf, put } from './recordMap';

/*
 * Values worked out from a map of records, and kept from one version of the map to the next: a message in one
 * of thousands of conversations then costs only the work for that one. Each function made here is called with
 * the newest version, and answers the same value while nothing that it reads has changed.
 */

type Records<V> = ReadonlyMap<string, V>;

/** The sum of what each record counts. */
export function totalOf<V>(amountOf: (record: V) => number): (records: Records<V>) => number {
  let seen: Records<V> = mapOf([]);
  let total = 0;
  // A record that lacks its number must not spoil the sum for good.
  const amount = (record: V | undefined) => (record && amountOf(record)) || 0;
  return (records) => {
    eachChange(seen, records, (_, old, now) => {
      total += amount(now) - amount(old);
    });
    seen = records;
    return total;
  };
}

/** What `summary` makes of the records under each key, in the map's order. Those without a key are left out. */
export function groupsOf<V, S>(
  keyOf: (record: V) => string | false | null | undefined,
  summary: (records: V[]) => S,
): (records: Records<V>) => Records<S> {
  type Group = { place: number; record: V }[];
  let seen: Records<V> = mapOf([]);
  let groups: Records<S> = mapOf([]);
  const held = new Map<string, Group>();

  return (records) => {
    const touched = new Map<string, Group>();
    const change = (key: string, place: number, record?: V) => {
      const group = held.get(key) ?? [];
      let index = group.length;
      while (index > 0 && (group[index - 1]?.place ?? 0) >= place) index--;
      const known = group[index]?.place === place;
      group.splice(index, Number(known), ...(record ? [{ place, record }] : []));
      held.set(key, group);
      touched.set(key, group);
    };
    eachChange(seen, records, (place, old, now) => {
      const [from, to] = [old && keyOf(old), now && keyOf(now)];
      if (from && from !== to) change(from, place);
      if (to) change(to, place, now);
    });
    seen = records;

    const sums: [string, S][] = [];
    for (const [key, group] of touched) {
      if (group.length > 0) {
        sums.push([key, summary(group.map(({ record }) => record))]);
      } else {
        held.delete(key);
        groups = drop(groups, key);
      }
    }
    // The first time there are thousands of them.
    groups = groups.size === 0 ? mapOf(sums) : sums.reduce((map, [key, sum]) => put(map, key, sum), groups);
    return groups;
  };
}

/** The ids of the records that came, went or changed since the last call. */
export function changedIds<V>(idOf: (record: V) => string): (records: Records<V>) => Set<string> {
  let seen: Records<V> = mapOf([]);
  return (records) => {
    const ids = new Set<string>();
    eachChange(seen, records, (_, old, now) => {
      if (old) ids.add(idOf(old));
      if (now) ids.add(idOf(now));
    });
    seen = records;
    return ids;
  };
}

type Compare = (a: string, b: string) => number;

/**
 * Ids in the order of their keys; those without one are left out. Comparing names is slow on phones, so only
 * an id whose key has changed is compared with others, and moved. `lettersOf` turns a key into letters that
 * sort fast and nearly right: when thousands come at once, most are then compared with one other only.
 */
export function createOrder(compare: Compare, lettersOf?: (key: string) => string) {
  const keys = new Map<string, string>();
  let order: string[] = [];
  const compareIds = (a: string, b: string) => compare(keys.get(a) ?? '', keys.get(b) ?? '');

  function inRoughOrder(ids: string[]): string[] {
    if (!lettersOf) return ids.sort(compareIds);
    return ids
      .map((id) => ({ id, letters: lettersOf(keys.get(id) ?? '') }))
      .sort((a, b) => (a.letters < b.letters ? -1 : Number(a.letters > b.letters)))
      .map(({ id }) => id);
  }

  /** Puts an id behind its equals. */
  function insert(ids: string[], id: string): void {
    const last = ids.at(-1);
    if (last === undefined || compareIds(id, last) >= 0) {
      ids.push(id);
      return;
    }
    let [low, high] = [0, ids.length - 1];
    while (low < high) {
      const middle = Math.floor((low + high) / 2);
      if (compareIds(id, ids[middle] ?? '') < 0) high = middle;
      else low = middle + 1;
    }
    ids.splice(low, 0, id);
  }

  return (changed: Iterable<string>, keyOf: (id: string) => string | undefined): string[] => {
    const moved = new Set<string>();
    for (const id of changed) {
      const key = keyOf(id);
      if (key === keys.get(id)) continue;
      moved.add(id);
      if (key === undefined) keys.delete(id);
      else keys.set(id, key);
    }
    if (moved.size === 0) return order;

    const coming = [...moved].filter((id) => keys.has(id));
    const next = order.filter((id) => !moved.has(id));
    for (const id of next.length === 0 ? inRoughOrder(coming) : coming) insert(next, id);
    order = next;
    return order;
  };
}
