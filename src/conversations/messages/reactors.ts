/** The user first, then the others as they came. */
export function reactorIds(memberIds: readonly string[], meId: string): string[] {
  const others = memberIds.filter((id) => id !== meId);
  return others.length < memberIds.length ? [meId, ...others] : others;
}

/** "You, Ana and 2 others". `names` are those of the other reactors. */
export function reactorsLine(names: readonly string[], mine: boolean): string {
  const [first, second, ...rest] = [...(mine ? ['You'] : []), ...names.filter(Boolean)];
  if (!first) return 'No one yet';
  if (!second) return first;
  if (rest.length === 0) return `${first} and ${second}`;
  return `${first}, ${second} and ${rest.length} ${rest.length === 1 ? 'other' : 'others'}`;
}
