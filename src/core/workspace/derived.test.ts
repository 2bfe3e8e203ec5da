/*
 * Runs the functions that keep values between versions of a map beside plain recalculation, and
 * expects both to agree. The first test feeds one long chain of random versions to the same four
 * functions, so a mistake in one step would carry over into later ones. The other two check what
 * agreement alone can't show: that an untouched result stays the same object, and that a large
 * first load needs few comparisons.
 */
import { compareNames, lettersOf } from '#/core/text/collation';
import { changedIds, createOrder, groupsOf, totalOf } from './derived';
import { drop, mapById, mapOf, put } from './recordMap';

interface Thing {
  id: string;
  name?: string;
  group?: string;
  count: number;
}

/** The same values, worked out from all records anew. */
const anew = {
  total: (things: Thing[]) => things.reduce((sum, { count }) => sum + count, 0),
  groups: (things: Thing[]) =>
    things.reduce<Record<string, string>>((all, { id, group }) => {
      if (group) all[group] = `${all[group] ?? ''}${id} `;
      return all;
    }, {}),
  names: (things: Thing[]) => things.flatMap(({ name }) => name ?? []).sort(),
};

test('what is kept up to date says the same as what is worked out anew', () => {
  // The seed is fixed, so a failing run repeats exactly: 11 * 16807 = 184877, and the first id is
  // t17.
  let seed = 11;
  const random = (below: number) => {
    seed = (seed * 16807) % 2147483647;
    return seed % below;
  };
  const thing = (): Thing => ({
    id: `t${random(90)}`,
    name: random(4) ? `n${random(50)}` : undefined,
    group: random(3) ? `g${random(9)}` : undefined,
    count: random(5),
  });

  const total = totalOf<Thing>(({ count }) => count);
  const groups = groupsOf<Thing, string>(
    ({ group }) => group,
    (things) => things.map(({ id }) => `${id} `).join(''),
  );
  const changed = changedIds<Thing>(({ id }) => id);
  const order = createOrder((a, b) => (a < b ? -1 : Number(a > b)));

  let map: ReadonlyMap<string, Thing> = mapOf([]);
  const versions = [map];
  for (let step = 0; step < 1500; step++) {
    const { id, ...fields } = thing();
    map = random(5) ? put(map, id, { id, ...fields }) : drop(map, id);
    // Now and then everything is loaded anew, in another order, or an older version is asked for.
    if (random(40) === 0) map = mapById([...map.values()].reverse());
    // Versions are diffed against the last one seen, so going back, even to the empty map, must
    // work like any other change.
    if (random(40) === 0) map = versions[random(versions.length)] ?? map;
    versions.push(map);

    const now = map;
    const things = [...now.values()];
    expect(total(now)).toBe(anew.total(things));
    expect(Object.fromEntries(groups(now))).toEqual(anew.groups(things));
    const ids = order(changed(now), (key) => now.get(key)?.name);
    // Names are compared, not ids: a moved id goes behind its equals, so the order among equal
    // names depends on earlier steps.
    expect(ids.map((key) => now.get(key)?.name)).toEqual(anew.names(things));
  }
});

test('what a change does not concern stays the same value', () => {
  const first = mapById<Thing>([
    { id: 'a', name: 'x', group: 'g', count: 1 },
    { id: 'b', count: 1 },
  ]);
  const groups = groupsOf<Thing, string | undefined>(
    ({ group }) => group,
    ([one]) => one?.name,
  );
  const before = groups(first);
  // Record b has no group, so no group is touched and the very same map must come back.
  expect(groups(put(first, 'b', { id: 'b', count: 2 }))).toBe(before);
});

test('thousands of names that come at once are put in order with few comparisons', () => {
  const names = Array.from(
    { length: 2000 },
    (_, index) => `${index % 2 ? 'R' : 'r'}oom-${(index * 7919) % 2000}`,
  );
  const compare = jest.fn(compareNames);
  const order = createOrder(compare, lettersOf);
  expect(order(names, (name) => name)).toEqual([...names].sort(compareNames));
  // An id that belongs at the end costs one comparison, a misplaced one a binary search of about
  // eleven more.
  expect(compare.mock.calls.length).toBeLessThan(2 * names.length);
});
