/*
 * Keeps questions and access requests that agents put to people in a map per space, while the run
 * that needs each one is held. `ask` stores an entry and posts a system message about it; the
 * routes then look the entry up, check who is calling and move its status on. Status changes pass
 * through `change`, which rewrites the stub inside the posted message and pushes to the people
 * concerned, so that map, message and lists agree. Withdrawing takes another way: the confirm and
 * cancel routes only finish the run, and the listener on run changes marks the entry as cancelled.
 */
import { asksForAccess, describe, outcome } from '#/activity/accessRules';
import type { AccessSet, OwnerAsk, OwnerAskStub } from '#/core/records/inbox';
import type { Run } from '#/core/records/runs';
import type { Member } from '#/core/records/workspace';
import { shorten } from '#/core/text/format';
import { canManageSettings } from '#/core/workspace/rules';
import { note } from '../account/audit';
import { finish, hold, onRunChanged, questionOf } from '../agents/runs';
import type { Fields } from '../http/fields';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { changed } from '../messages/posting';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { accessOf, grant, without } from './access';
import { showIn } from './showing';

/**
 * What the space holds for one ask. `canDecide` is left out because it depends on who is looking;
 * `viewFor` works it out per person.
 */
interface Ask extends Omit<OwnerAsk, 'canDecide'> {
  /** Who is asked: the agent's owner, or a teammate. */
  targetId: string;
  run: Run;
  /** The message that tells the conversation of it. */
  messageId: string;
  /** Lets the run end with what came of it. */
  answer: (body: string) => void;
}

/**
 * Settled entries stay in the map, so a late answer meets a conflict and not "gone". A Map keeps
 * the order of insertion, which is why the list is reversed to put the newest first.
 */
const asksIn = perSpace(() => new Map<string, Ask>());

/**
 * Shared by asks that want no access, so its arrays must not be changed in place.
 */
const NOTHING: AccessSet = { folders: [], commands: [], web: [] };

/**
 * Leave `access` out when there is none: an explicit undefined would be spread over the default in
 * `ask`.
 */
interface NewAsk extends Pick<Ask, 'kind' | 'targetId'> {
  access?: AccessSet;
  question?: string;
  why?: string;
  /** The person for whom it is asked is to look at it first. */
  confirm?: boolean;
}

/** Puts a question, or a request for access, to somebody, while the run that needs it waits. */
export function ask(
  space: Space,
  agent: Member,
  run: Run,
  { confirm, ...fields }: NewAsk,
  show = showIn(space, run),
): void {
  const target = space.members.get(fields.targetId)?.displayName.split(' ')[0] ?? 'somebody';
  // `fields` is spread after the default for `access`, so that a given set wins. `confirm` was
  // taken out before and lives on only as the status. The time and the message id stay blank until
  // the message exists.
  const made: Ask = {
    id: newId('ask'),
    access: NOTHING,
    ...fields,
    agentId: agent.id,
    requesterId: run.requestedBy ?? '',
    status: confirm ? 'pending_confirm' : 'open',
    createdAt: '',
    triggerExcerpt: shorten(questionOf(space, run), 280),
    run,
    messageId: '',
    answer: hold(space, agent, run, `${confirm ? 'Asking' : 'Waiting for'} ${target}`),
  };
  asksIn(space).set(made.id, made);
  const system = { event: 'owner_ask', agentId: agent.id, ownerAsk: stubOf(space, made) } as const;
  const message = show(system, `${agent.displayName} asks ${target}`);
  // From here on `change` can find the message. The push comes last, so that whoever reloads gets
  // the entry with its time.
  Object.assign(made, { messageId: message.id, createdAt: message.createdAt });
  tell(space, made);
}

export function ownerAskRoutes(routes: Router): void {
  onRunChanged((space, { id, status }) => {
    if (status === 'running') return;
    // Whoever stops the work needs no answer any more.
    for (const one of asksIn(space).values()) {
      // No body is passed, so `answer` isn't called for a run that has moved on already. Entries
      // that are settled keep their status.
      if (one.run.id === id && isOpen(one)) settle(space, one, { status: 'cancelled' });
    }
  });

  routes.member('GET /api/owner-asks', ({ space, me }) => ({
    asks: [...asksIn(space).values()]
      .filter((one) => isSeen(space, one, me))
      .map((one) => viewFor(space, one, me))
      .reverse(),
  }));

  routes.member('POST /api/owner-asks/:askId/decide', (call) => {
    const { space, me, fields } = call;
    const one = askOf(call);
    if (!mayDecide(space, one, me)) throw forbidden("That isn't yours to answer.");
    // Not `isOpen`: an ask that still waits for its requester's confirmation can't be answered
    // yet.
    if (one.status !== 'open') throw conflict('Somebody settled that already.');
    const by = { decidedBy: me.id, decidedAt: space.now() };
    const first = me.displayName.split(' ')[0];
    const action = fields.oneOf('action', ['allow', 'reply', 'decline']);
    if (action === 'allow') {
      // `allowedOf` throws when nothing valid was ticked, which leaves the ask open for another
      // try. The grant is made before `settle`, because that hands the run its closing words.
      const granted = allowedOf(one.access, fields);
      grant(space, one.run, granted, fields.oneOf('scope', ['request', 'conversation', 'always']));
      settle(space, one, { ...by, status: 'allowed', granted }, doneWith(one.access, granted, first));
      note(space, {
        action: 'access_grant.created',
        actorId: me.id,
        agentId: one.agentId,
        requesterId: one.requesterId,
      });
    } else if (action === 'reply') {
      const text = fields.text('text', 'Write your answer first.');
      settle(space, one, { ...by, status: 'answered' }, `${first} says: ${text}`);
    } else {
      const reason = fields.optionalText('text')?.trim() || null;
      const body = reason ? `${first} declined: ${reason}` : `${first} declined, so I left it.`;
      settle(space, one, { ...by, status: 'declined', reason }, body);
    }
    return viewFor(space, one, me);
  });

  routes.member('POST /api/owner-asks/:askId/confirm', (call) => {
    const { space, me, fields } = call;
    const one = ownAsk(call);
    if (one.status !== 'pending_confirm') throw conflict('That was decided already.');
    // Sending turns the status to 'open', and from then on those who may decide see the ask.
    if (fields.flag('send')) change(space, one, { status: 'open' });
    else finish(space, one.run, 'cancelled');
    return viewFor(space, one, me);
  });

  routes.member('POST /api/owner-asks/:askId/cancel', (call) => {
    const { space, me } = call;
    const one = ownAsk(call);
    if (!isOpen(one)) throw conflict('It was answered already.');
    finish(space, one.run, 'cancelled');
    return viewFor(space, one, me);
  });
}

const isOpen = ({ status }: Ask) => status === 'open' || status === 'pending_confirm';

function askOf({ space, me, params }: MemberCall<'askId'>): Ask {
  const one = asksIn(space).get(params.askId);
  // An ask that the caller may not see is refused just like one that doesn't exist, so the reply
  // doesn't give away that it is there.
  return found(one && isSeen(space, one, me) ? one : null, 'That question is gone.');
}

/** Whoever is asked knows of it only once it was sent. */
function isSeen(space: Space, one: Ask, me: Member): boolean {
  return one.requesterId === me.id || (one.status !== 'pending_confirm' && mayDecide(space, one, me));
}

function ownAsk(call: MemberCall<'askId'>): Ask {
  const one = askOf(call);
  if (one.requesterId !== call.me.id) throw forbidden("That isn't yours to decide.");
  return one;
}

/** Whoever it is put to; for an owner also those who manage the agent, where the owner wants that. */
function mayDecide(space: Space, { kind, targetId, requesterId, agentId }: Ask, me: Member): boolean {
  if (me.id === targetId) return true;
  const agent = space.members.get(agentId)?.agent;
  // The requester is shut out here even when they manage the agent, so nobody approves their own
  // request that way. Being the target was accepted above, before this check.
  if (kind !== 'owner' || !agent || me.id === requesterId) return false;
  return accessOf(space, agentId).settings.managersAnswer && canManageSettings(agent, me);
}

/**
 * Takes off what is for the server only, such as the run and the callback. The entry is then
 * fetched again by id, because `mayDecide` needs the target that was just removed.
 */
function viewFor(
  space: Space,
  { targetId: _, run: __, messageId: ___, answer: ____, ...shared }: Ask,
  me: Member,
): OwnerAsk {
  const one = asksIn(space).get(shared.id);
  return { ...shared, canDecide: one !== undefined && mayDecide(space, one, me) };
}

/** What somebody ticked, which is never more than was asked for. */
function allowedOf(asked: AccessSet, fields: Fields): AccessSet {
  // Filters what was asked for by what was ticked, so an extra path in the call has no effect.
  // Editing needs both sides: asked with edit and ticked without it gives reading only, and asked
  // for reading but ticked with edit stays reading.
  const chosen = fields.record('access');
  const folders = new Map(chosen?.records('folders').map((one) => [one.text('path'), one.flag('edit')]));
  const [commands = [], web = []] = ['commands', 'web'].map((list) => chosen?.ids(list));
  const allowed = {
    folders: asked.folders.flatMap(({ path, edit }) =>
      folders.has(path) ? [{ path, edit: edit && Boolean(folders.get(path)) }] : [],
    ),
    commands: asked.commands.filter((rule) => commands.includes(rule)),
    web: asked.web.filter((address) => web.includes(address)),
  };
  if (!asksForAccess(allowed)) throw badRequest('Pick something to allow.');
  return allowed;
}

/** What an agent says once it has worked with what it was allowed. */
export function doneWith(asked: AccessSet, granted: AccessSet, by?: string): string {
  const left = without(asked, [granted]);
  const done = `Done, with ${describe({ access: granted })}${by ? `, as ${by} allowed` : ''}.`;
  return asksForAccess(left) ? `${done} I went without ${describe({ access: left })}.` : done;
}

/**
 * The fields go in before the stub is built, since its outcome is read from the new status. If the
 * message is gone, the push still goes out.
 */
function change(space: Space, one: Ask, fields: Partial<Ask>): void {
  Object.assign(one, fields);
  const message = space.messages.get(one.messageId);
  if (message?.system) {
    message.system = { ...message.system, ownerAsk: stubOf(space, one) };
    changed(space, message);
  }
  tell(space, one);
}

/**
 * `fields` comes second, so a `decidedAt` from the caller wins over the default. The status must
 * change before `answer` runs: should that end the run, the listener would otherwise find the ask
 * open and cancel it.
 */
function settle(space: Space, one: Ask, fields: Partial<Ask>, body?: string): void {
  change(space, one, { decidedAt: space.now(), ...fields });
  if (body) one.answer(body);
}

function stubOf(space: Space, one: Ask): OwnerAskStub {
  const { id, kind, agentId, targetId, requesterId, status, access, question } = one;
  const nameOf = (memberId?: string | null) => space.members.get(memberId ?? '')?.displayName ?? '';
  const summary = question ?? describe({ access });
  // The message is the same for everybody, so `canDecide` is a fixed false that only completes the
  // type.
  const end = isOpen(one) ? null : outcome({ ...one, canDecide: false }, nameOf);
  return { id, kind, agentId, targetId, requesterId, status, summary, outcome: end };
}

/** Whoever may answer, and whoever waits for it, asks for the list again. */
function tell(space: Space, one: Ask): void {
  // The push carries no content. Each person's list is filtered by `isSeen` when they fetch it.
  const people = [...space.members.values()].filter(
    (member) => member.id === one.requesterId || mayDecide(space, one, member),
  );
  space.push(
    { type: 'permissions.changed' },
    people.map(({ id }) => id),
  );
}
