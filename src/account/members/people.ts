import { memoized } from '#/core/memoized';
import type { Member } from '#/core/records/workspace';
import { createFinder } from '#/core/text/finder';

const wordsOf = ({ displayName, handle, title, pronouns }: Member) => [displayName, handle, title, pronouns];
const findPeople = createFinder<Member>(wordsOf);
const findWithEmail = createFinder<Member>((member) => [...wordsOf(member), member.email]);

/** Those with every typed word somewhere in what is said of them. Only owners find people by their address. */
export function searchPeople(people: Member[], typed: string, byEmail: boolean): Member[] {
  const find = byEmail ? findWithEmail : findPeople;
  return typed
    .split(/\s+/)
    .filter(Boolean)
    .reduce((found, word) => find(found, word), people);
}

/** The ids of the people that a search finds, the reader first. */
export const listedIds = memoized((people: Member[], me: Member, typed: string): string[] => {
  const listed = [me, ...people.filter(({ id }) => id !== me.id)];
  return searchPeople(listed, typed, me.role === 'owner').map(({ id }) => id);
});

/** How many of the agents each person owns. Every row asks for it. */
export const agentsOwned = memoized((agents: Member[]): ReadonlyMap<string, number> => {
  const counts = new Map<string, number>();
  for (const { agent } of agents) {
    if (agent?.ownerMemberId) counts.set(agent.ownerMemberId, (counts.get(agent.ownerMemberId) ?? 0) + 1);
  }
  return counts;
});
