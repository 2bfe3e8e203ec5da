/*
 * Gathers what a person sees of themselves and of their workspaces. `spacesOf` decides which
 * workspaces are theirs, and the summaries add up the counters of each one for the member that the
 * person is there.
 */
import type { Me, Member, WorkspaceSummary } from '#/core/records/workspace';
import { countersOf, isIn } from '../conversations/conversations';
import type { Person } from '../state/people';
import type { Space } from '../state/space';
import type { World } from '../state/world';

/**
 * Keeps the order of `world.spaces`. That order decides which workspace is the first, which
 * `calledSpace` falls back to.
 */
export function spacesOf(world: World, person: Person): Space[] {
  return [...world.spaces.values()].filter((space) => space.memberFor(person.id));
}

/** A person's own record in a workspace; in none when they have no workspace yet. */
export function meIn(world: World, person: Person, space: Space | undefined): Me {
  const { id, name, email, status } = person;
  return {
    user: { id, name, email, status },
    member: space?.memberFor(id) ?? null,
    workspace: space?.record ?? null,
    workspaces: summariesFor(world, person),
  };
}

export function summariesFor(world: World, person: Person): WorkspaceSummary[] {
  // `spacesOf` has made sure of the member already; the empty list only satisfies the type.
  return spacesOf(world, person).flatMap((space) => {
    const member = space.memberFor(person.id);
    return member ? [summaryOf(space, member)] : [];
  });
}

function summaryOf(space: Space, member: Member): WorkspaceSummary {
  const { id, name, logoUrl } = space.record;
  // Hidden agents aren't counted.
  const agents = [...space.members.values()].filter(({ kind, hidden }) => kind === 'agent' && !hidden);
  const summary: WorkspaceSummary = {
    id,
    name,
    logoUrl,
    role: member.role ?? 'member',
    agents: agents.length,
    mentions: 0,
    unread: 0,
  };
  for (const conversation of space.conversations.values()) {
    // Archived conversations, and those that the member isn't in, add nothing. Two others with 3
    // and 2 unread make 5.
    if (conversation.record.archivedAt || !isIn(conversation, member.id)) continue;
    const { unread, mentions } = countersOf(space, conversation, member.id);
    summary.unread += unread;
    summary.mentions += mentions;
  }
  return summary;
}
