import type { Followup } from '#/core/records/agents';
import type { SystemRecord } from '#/core/records/messages';
import type { HeldStub } from '#/core/records/runs';
import { firstName, joinNames, upperFirst } from '#/core/text/format';
import type { WorkspaceContext } from '#/core/workspace/context';
import { formatWhen } from '../guidelines/rules';

export type Names = Pick<WorkspaceContext, 'me' | 'member' | 'displayName'>;

/** A first name inside a sentence; "you" for the reader. */
function nameOrYou(memberId: string | null | undefined, { me, displayName }: Names): string {
  return memberId === me.id ? 'you' : firstName(displayName(memberId));
}

/** Who came and went: "You added Ann and Bo". */
export function peopleWords(system: SystemRecord, names: Names): string {
  const actor = upperFirst(nameOrYou(system.actorId, names));
  const people = joinNames((system.memberIds ?? []).map((id) => nameOrYou(id, names)));
  switch (system.event) {
    case 'people_added':
      return `${actor} added ${people}`;
    case 'people_removed':
      return `${actor} removed ${people}`;
    case 'person_left':
      return `${actor} left`;
    default:
      return `${actor} joined`;
  }
}

/** What an agent that was brought in may read, and on whose computer it works. */
export function agentScope({ scopeLabel, agentId }: SystemRecord, { me, member }: Names): string | undefined {
  if (!scopeLabel) return;
  const owner = member(member(agentId)?.agent?.ownerMemberId);
  if (!owner || owner.id === me.id) return scopeLabel;
  return `${scopeLabel} · runs on ${firstName(owner.displayName)}'s computer`;
}

/** Tells of knowledge that an agent wants to write down, where the reader can't decide on it. */
export function heldWords(held: HeldStub, { me, displayName }: Names): string {
  const agent = displayName(held.agentId);
  const title = `“${held.title}”`;
  if (held.status === 'shared' || held.status === 'discarded') {
    return `${agent}'s proposal for ${title} was ${held.status}`;
  }
  const wish = `${agent} wants to ${held.kind === 'note' ? 'add to' : 'create or change'} ${title}`;
  if (held.requesterId === me.id) return wish;
  return `${wish}: it waits for ${displayName(held.requesterId)} to share it`;
}

export function followupWords(
  { agentId, status, dueAt, cancelledBy }: Followup,
  names: Names,
  today: Date,
): string {
  const member = names.member(agentId);
  const agent = member && !member.hidden ? member.displayName : 'An agent';
  const when = formatWhen(dueAt, today);
  switch (status) {
    case 'pending':
      return `${agent} will check back ${when}`;
    case 'running':
      return `${agent} is checking back now`;
    case 'done':
      return `${agent} checked back ${when}`;
    case 'cancelled':
      return `Check-back ${when} cancelled${cancelledBy ? ` by ${nameOrYou(cancelledBy, names)}` : ''}`;
    default:
      return `${agent} couldn't check back`;
  }
}

/** What was changed about agents here, to follow the name of who did it. */
export function guidelineWords({ event, cleared, agentId }: SystemRecord, { member }: Names): string {
  if (event === 'guideline_updated') {
    return `${cleared ? 'cleared' : 'updated'} the guideline for agents`;
  }
  const agent = member(agentId);
  if (!agent) return 'set agents here to answer only when mentioned';
  return `set ${agent.hidden ? 'an agent' : `@${agent.handle}`} to answer here`;
}
