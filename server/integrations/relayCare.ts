import type { Relay } from '#/core/records/integrations';
import type { Member } from '#/core/records/workspace';
import { isWebAddress } from '#/platform/safeAddress';
import { badRequest, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import type { Space } from '../state/space';
import { githubOf } from './github';
import { programOf } from './programs';
import { relaysOf, relayWith, type StoredRelay } from './relays';

const EVENTS = ['dm', 'mention', 'reply', 'message', 'reaction'] as const;

/** Relays as those who manage them see them: owners all, others what they made. */
export function relayCareRoutes(all: Router): void {
  const routes = all.needing('bots');

  routes.member('GET /api/workspace/bots', ({ space, me }) => {
    const mine = relaysOf(space).filter((relay) => mayManage(space, relay, me));
    if (me.role !== 'owner' && !space.has('relay-dms')) throw forbidden(OWNERS);
    return mine.map((relay) => viewOf(space, relay));
  });

  routes.member('PATCH /api/workspace/bots/:id', ({ space, me, params, fields }) => {
    const relay = managed(space, params.id, me);
    if (fields.has('disabled')) relay.disabled = fields.flag('disabled');
    if (fields.has('description')) relay.profile.description = fields.optionalText('description') ?? '';
    if (fields.has('name')) relay.profile.name = fields.text('name');
    return viewOf(space, relay);
  });

  routes.member('DELETE /api/workspace/bots/:id', ({ space, me, params }) => {
    const relay = managed(space, params.id, me);
    relaysOf(space).splice(relaysOf(space).indexOf(relay), 1);
  });

  routes.needing('relays').member('PUT /api/workspace/bots/:id/events', ({ space, me, params, fields }) => {
    const relay = managed(space, params.id, me);
    const eventUrl = fields.text('eventUrl', 'Where do its events go?');
    if (!isWebAddress(eventUrl)) throw badRequest("That's no address that events could go to.");
    const asked = fields.ids('events');
    const unknown = asked.find((event) => !EVENTS.some((one) => one === event));
    if (unknown) throw badRequest(`There is no event "${unknown}".`);
    relay.eventUrl = eventUrl;
    relay.events = EVENTS.filter((event) => asked.includes(event));
    return { bot: viewOf(space, relay) };
  });

  routes.member(
    'GET /api/workspace/bots/:id/activity',
    ({ space, me, params }) => managed(space, params.id, me).activity,
  );
}

const OWNERS = 'Only workspace owners see and change relays.';

function mayManage(space: Space, { profile }: StoredRelay, me: Member): boolean {
  return me.role === 'owner' || (space.has('relay-dms') && profile.createdBy === me.id);
}

function managed(space: Space, id: string, me: Member): StoredRelay {
  const relay = found(relayWith(space, id), 'That relay was deleted.');
  if (mayManage(space, relay, me)) return relay;
  throw forbidden('Only whoever made it and workspace owners can change it.');
}

function viewOf(space: Space, relay: StoredRelay): Relay {
  const { profile, activity: _, ...care } = relay;
  const { id, name, kind, description } = profile;
  const roomIds =
    kind === 'github' ? githubOf(space).follows.map(({ roomId }) => roomId) : programOf(space, id)?.rooms;
  const rooms = [...new Set(roomIds)].flatMap((roomId) => space.conversations.get(roomId)?.record.name ?? []);
  return { id, name, kind, description, ...care, rooms: rooms.map((room) => ({ name: room })) };
}
