import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { mentionsHandle } from '#/core/text/mentions';
import { changeEverywhere } from '../account/profile';
import { badRequest, found } from '../http/refusal';
import type { Router } from '../http/router';
import { onPosted, post } from '../messages/posting';
import { newId } from '../state/ids';
import { type Conversation, perSpace, type Space } from '../state/space';

/** A time in which somebody's stand-in answers for them. */
interface Period {
  id: string;
  agentId: string;
  memberId: string;
  until: string;
  note: string;
  /** Where it has said so already. */
  toldIn: Set<string>;
}

const periodsOf = perSpace(() => new Map<string, Period>());

/** People who are away, and the agents that answer for them meanwhile. */
export function standInRoutes(all: Router): void {
  const routes = all.needing('backup-approvers');
  onPosted(answerFor);

  routes.member('POST /api/away', (call) => {
    const { space, me, person, fields } = call;
    const until = fields.time('until');
    if (!until || until <= space.now()) throw badRequest('Until when? Pick a time that is still ahead.');
    const note = fields.optionalText('note')?.trim().slice(0, 100) ?? '';
    person.status = { emoji: '🌴', text: note || 'Away', expiresAt: until };
    changeEverywhere(call, { status: person.status });
    const standIn = standInOf(space, me);
    if (!standIn || standIn.agent?.pausedAt) return { period: null };
    // A member has one period at a time. The new one starts with an empty toldIn, so conversations
    // that had a note before get one again.
    for (const period of periodsOf(space).values()) {
      if (period.memberId === me.id) periodsOf(space).delete(period.id);
    }
    const period: Period = {
      id: newId('period'),
      agentId: standIn.id,
      memberId: me.id,
      until,
      note,
      toldIn: new Set(),
    };
    periodsOf(space).set(period.id, period);
    return { period: { id: period.id, from: space.now(), until } };
  });

  routes.member('GET /api/stand-ins/mine', ({ space, me }) => {
    const standIn = standInOf(space, me);
    return standIn ? { agentId: standIn.id, enabled: !standIn.agent?.pausedAt } : null;
  });

  routes.member('POST /api/stand-ins/:agentId/periods/:periodId/end', ({ space, me, params }) => {
    const period = periodsOf(space).get(params.periodId);
    // An unknown id, another agent's period and somebody else's all end in the same refusal.
    const isMine = period?.agentId === params.agentId && period.memberId === me.id;
    periodsOf(space).delete(found(isMine ? period : null, 'That was over already.').id);
  });
}

function standInOf(space: Space, { id }: Member): Member | undefined {
  return [...space.members.values()].find(
    ({ agent }) => agent?.job === 'stand_in' && agent.ownerMemberId === id,
  );
}

/** Tells whoever writes to somebody who is away, once in each conversation. */
function answerFor(space: Space, conversation: Conversation, message: MessageRecord): void {
  const { id: roomId, kind, memberIds } = conversation.record;
  // Only people's messages count. The note has an agent as its author, so it can't set off another
  // note, even between two people who are both away.
  if (message.kind !== 'message' || space.members.get(message.authorMemberId ?? '')?.kind !== 'human') return;
  for (const period of periodsOf(space).values()) {
    const owner = space.members.get(period.memberId);
    // In a direct chat any message from the other person is meant for the owner; elsewhere it has
    // to mention their handle.
    const isMeant =
      owner &&
      message.authorMemberId !== owner.id &&
      memberIds.includes(owner.id) &&
      (kind === 'dm' || mentionsHandle(message.body, owner.handle));
    if (!isMeant || period.until <= space.now() || period.toldIn.has(roomId)) continue;
    // Marked before the delay, not after it: two messages within the 1.5 seconds would otherwise
    // bring two notes.
    period.toldIn.add(roomId);
    space.world.later(1500, () => {
      const [first] = owner.displayName.split(' ');
      post(space, conversation, {
        body: `${first} is away${period.note ? `: ${period.note}` : ' and will read this later.'}`,
        authorMemberId: period.agentId,
        parentId: message.parentId,
        standIn: { forMemberId: owner.id, kind: 'away_note' },
      });
    });
  }
}
