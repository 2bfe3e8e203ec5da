/*
 * Connects a workspace to outside services that send it news, and passes that news on to rooms. An
 * owner first makes the webhook's URL and then saves a secret; the order is enforced, and a
 * service is ready once it has both. A delivery is matched to a space and service by its key, has
 * to carry the same secret, and is then posted in the rooms whose follows fit its scope. The
 * follows kept here are added and removed by the rooms' own calls.
 */
import {
  FEED_NAME,
  FEED_SERVICES,
  type FeedService,
  type FeedSource,
  type FeedSubscription,
} from '#/core/records/feeds';
import type { MessageBot } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { ownersOnly } from '../account/access';
import { isAt } from '../conversations/conversations';
import { badRequest, conflict, forbidden, notFound } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { post } from '../messages/posting';
import { randomText } from '../state/ids';
import { perSpace, type Space } from '../state/space';

interface StoredSource {
  /** The part of the webhook's address that nobody can guess. */
  key: string | null;
  /** Both go in and never come out. */
  secret: string | null;
  /**
   * Its presence is what turns buttons on in the view.
   */
  token: string | null;
  /**
   * While this is off, deliveries are still accepted and noted, but nothing is posted.
   */
  enabled: boolean;
  reachable: boolean;
  lastDeliveryAt?: string;
  /**
   * Why the last delivery was refused; the next accepted one clears it.
   */
  lastError?: string;
}

export type FeedFollow = FeedSubscription & { roomId: string };

export const feedsOf = perSpace(() => ({
  sources: new Map<FeedService, StoredSource>(),
  follows: [] as FeedFollow[],
}));

/**
 * Copied for each service, since sources are changed in place and would otherwise share their
 * keys.
 */
const UNSET: StoredSource = { key: null, secret: null, token: null, enabled: true, reachable: true };
const HINT = 4;

/**
 * Creates the source on first use and puts it in the map, so callers can change what they get back
 * and the change is kept.
 */
export function sourceWith(space: Space, service: FeedService): StoredSource {
  const { sources } = feedsOf(space);
  const source = sources.get(service) ?? { ...UNSET };
  sources.set(service, source);
  return source;
}

/** A service is set up once it has an address to send to, and a secret that proves it was it. */
export function isReady(space: Space, service: FeedService): boolean {
  const { key, secret } = sourceWith(space, service);
  return key !== null && secret !== null;
}

export function feedBot(service: FeedService): MessageBot {
  return { id: `relay_${service}`, name: FEED_NAME[service], kind: service };
}

/** The outside services whose news the workspace takes. */
export function feedSourceRoutes(all: Router): void {
  const routes = all.needing('feeds');

  routes.member('GET /api/workspace/feeds', ({ space, me }) =>
    FEED_SERVICES.map((service) => viewOf(space, service, me)),
  );

  routes.member('POST /api/workspace/feeds/:service/url', (call) => {
    const [service, source] = owned(call);
    // A new key replaces the old one, so calls to the former address find nothing. The full URL is
    // returned only here; later views give owners its last four characters.
    source.key = randomText(24);
    const webhookUrl = `${call.world.origin()}/api/hooks/feeds/${source.key}`;
    return { ...viewOf(call.space, service, call.me), webhookUrl };
  });

  routes.member('PUT /api/workspace/feeds/:service', (call) => {
    const { space, me, fields } = call;
    const [service, source] = owned(call);
    const token = fields.optionalText('token');
    // Refused before the first assignment, so the secret and the switch in the same call aren't
    // saved either.
    if (token && service === 'stripe') throw badRequest('Nothing that moves money is a button.');
    if (fields.has('secret')) {
      if (!source.key) throw conflict('Make the URL first.');
      source.secret = fields.text('secret', 'Paste the secret.');
    }
    // Null means that the call names no token, and the old one stays. One that is blank after
    // trimming is removed.
    if (token !== null) source.token = token.trim() || null;
    if (fields.has('enabled')) source.enabled = fields.flag('enabled');
    return viewOf(space, service, me);
  });

  routes.member('DELETE /api/workspace/feeds/:service', (call) => {
    const [service, source] = owned(call);
    // Without a key the address stops working, and without both the service is no longer ready.
    // Rooms keep their follows.
    Object.assign(source, { key: null, secret: null, lastError: undefined });
    return viewOf(call.space, service, call.me);
  });

  all.open('POST /api/hooks/feeds/:key', ({ world, params, fields }) => {
    for (const space of world.spaces.values()) {
      // Sources without a URL have a null key, which no address matches.
      const hit = [...feedsOf(space).sources].find(([, { key }]) => key === params.key);
      if (!hit) continue;
      const [service, source] = hit;
      if (!source.secret || fields.optionalText('secret') !== source.secret) {
        // Saved before throwing, so that owners can read in the view why nothing arrives.
        source.lastError = source.secret ? "its secret isn't the one saved here." : 'no secret is saved yet.';
        throw forbidden(source.lastError);
      }
      // Noted even when the source is switched off, so the time shows that calls get through.
      Object.assign(source, { lastDeliveryAt: space.now(), lastError: undefined });
      if (source.enabled) deliver(space, service, fields.text('scope'), fields.text('text'));
      return;
    }
    throw notFound('This webhook was replaced or removed.');
  });
}

/** No real service calls a demo, so a delivery says in plain words what happened where. */
function deliver(space: Space, service: FeedService, scope: string, body: string): void {
  // Case doesn't matter here: a delivery for 'eng' reaches follows of 'ENG', and also those of
  // '*', which take every scope.
  const rooms = feedsOf(space).follows.filter(
    (follow) => follow.service === service && [scope.toLowerCase(), '*'].includes(follow.scope.toLowerCase()),
  );
  // A room that follows both the scope and '*' would be listed twice; the Set gives it one post.
  for (const roomId of new Set(rooms.map((follow) => follow.roomId))) {
    const room = space.conversations.get(roomId);
    if (room && !room.record.archivedAt) post(space, room, { body, bot: feedBot(service) });
  }
}

/** Only owners learn how a source is set up, and nobody the names of private rooms that they aren't in. */
function viewOf(space: Space, service: FeedService, me: Member): FeedSource {
  const { key, secret, token, enabled, reachable, lastDeliveryAt, lastError } = sourceWith(space, service);
  const rooms = feedsOf(space).follows.flatMap(({ service: one, roomId, scope }) => {
    const { name, private: hidden } = space.conversations.get(roomId)?.record ?? {};
    // A follow whose room is gone has no name and is left out, as is a private room that the
    // member isn't in.
    return one === service && name && (!hidden || isAt(space, roomId, me)) ? [{ roomName: name, scope }] : [];
  });
  return {
    service,
    ready: isReady(space, service),
    enabled,
    reachable,
    lastDeliveryAt,
    secretSet: secret !== null,
    buttons: token !== null,
    rooms,
    ...(me.role === 'owner' && {
      lastError,
      urlHint: key?.slice(-HINT),
      tokenHint: token?.slice(-HINT),
    }),
  };
}

/**
 * Checks the owner first, then turns the text from the address into a known service. The source it
 * returns is the stored one, so its callers save by assigning to it.
 */
function owned(call: MemberCall<'service'>): [FeedService, StoredSource] {
  ownersOnly(call);
  const service = FEED_SERVICES.find((one) => one === call.params.service);
  if (!service) throw badRequest("This server doesn't know that service.");
  return [service, sourceWith(call.space, service)];
}
