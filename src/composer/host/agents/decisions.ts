import { stepWish } from '#/content/runs/wish';
import { shorten } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import type { TextArgs } from '../../slash/readers/plain';
import type { SlashOutcome } from '../../types';
import { refused } from '../outcomes';
import type { Carrier, CommandPlace } from '../place';

/** Something that an agent may only do once the person has agreed. */
interface Request {
  id: string;
  /** The agent's name. */
  agent: string;
  about: string;
  /** All of it, code and command included, for whoever picks one of several. */
  whole: string;
  detail: string;
  approve(): Promise<unknown>;
  decline(reason: string): Promise<unknown>;
}

export const carryApprove: Carrier<unknown> = (_, place) =>
  decide(place, 'Approve', async (request) => {
    await request.approve();
    return place.done(`Approved ${inWords(request)}.`);
  });

export const carryDecline: Carrier<TextArgs> = ({ text }, place) =>
  decide(place, 'Decline', async (request) => {
    await request.decline(text);
    return place.done(`Declined ${inWords(request)}.`);
  });

/** While the person typed, another request may have taken this one's place: so we say which was decided. */
function inWords({ agent, about }: Request): string {
  return `${agent}'s request${about.trim() && ` “${shorten(about.trim(), 60)}”`}`;
}

/** Of several requests the person picks one. */
async function decide(
  place: CommandPlace,
  what: 'Approve' | 'Decline',
  answer: (request: Request) => Promise<SlashOutcome>,
): Promise<SlashOutcome> {
  const requests = requestsAt(place);
  const [first, ...others] = requests;
  if (!first) return refused('Nothing waits for you here any more.');

  const settle = async (request: Request) => {
    try {
      return await answer(request);
    } finally {
      // We load the requests again after a failure too: somebody else may have been quicker.
      const { loadApprovals, loadPermissions } = place.workspace();
      loadApprovals();
      loadPermissions();
    }
  };
  if (others.length === 0) return settle(first);
  return {
    kind: 'pick',
    title: `${what} which?`,
    options: requests.map(({ id, agent, whole, detail }) => ({
      id,
      label: `${agent}: ${whole}`,
      detail,
      agent: true,
    })),
    choose: (id) => settle(requests.find((request) => request.id === id) ?? first),
  };
}

function requestsAt(place: CommandPlace): Request[] {
  const { api } = place;
  const { approveRun, displayName, send } = place.workspace();
  const { approvals, permissions } = place.decisions();
  return [
    ...approvals.map(({ run, text }) => ({
      id: `run:${run.id}`,
      agent: displayName(run.agentMemberId),
      about: plainText(text),
      whole: text,
      detail: `Asked by ${displayName(run.requestedBy)}`,
      approve: () => approveRun(run.id, text),
      async decline(reason: string) {
        await api.declineRun(run.id);
        // Private agent chats have no threads.
        const thread = place.conversation().kind === 'agent' ? null : run.threadRootId;
        if (reason) await send(run.roomId, `Declined: ${reason}`, thread);
      },
    })),
    ...permissions.map(({ id, agentMemberId, summary, input }) => ({
      id: `step:${id}`,
      agent: displayName(agentMemberId),
      about: summary,
      whole: Object.values(stepWish({ summary, input })).join('\n').trim(),
      detail: 'A step it wants to take',
      approve: () => api.decidePermission(id, 'allow'),
      decline: () => api.decidePermission(id, 'deny'),
    })),
  ];
}
