import type { PastHuddle } from '#/core/records/meetings';

/** Whether the huddle rang this person, who didn't come. */
export function missedBy(meId: string, { missed, people }: PastHuddle): boolean {
  return missed.includes(meId) && !people.includes(meId);
}

/** Whom the person met in the huddle, or who rang them when they missed it. */
export function companyLine(huddle: PastHuddle, meId: string, nameOf: (id: string) => string): string {
  const { people, guestNames = [], startedBy } = huddle;
  if (missedBy(meId, huddle)) {
    return `You missed it${startedBy && startedBy !== meId ? `: ${nameOf(startedBy)} rang you` : ''}`;
  }
  const others = [
    ...people.filter((id) => id !== meId).map(nameOf),
    ...guestNames.map((name) => `${name} (guest)`),
  ];
  if (others.length === 0) return 'Just you';
  const more = others.length > 3 ? ` and ${others.length - 3} more` : '';
  return `With ${others.slice(0, 3).join(', ')}${more}`;
}
