import {
  FEED_NAME,
  FEED_SCOPE,
  FEED_SERVICES,
  type FeedService,
  type FeedSource,
  type FeedSubscription,
  scopeLabel,
} from '#/core/records/feeds';
import { ownersOnly } from '../account/access';
import { readable } from '../conversations/conversations';
import { badRequest, conflict } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { post } from '../messages/posting';
import { newId, randomText } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { followableRoom } from './follows';

const FEATURES: Record<FeedService, string[]> = {
  linear: ['issues', 'comments', 'projects'],
  sentry: ['issues', 'alerts', 'metrics'],
  pagerduty: ['incidents', 'notes'],
  vercel: ['production', 'previews'],
  jira: ['issues', 'comments'],
  stripe: ['payments', 'disputes', 'subscriptions', 'payouts'],
  bitbucket: ['pulls', 'pushes', 'pipelines', 'comments'],
};

type Source = Omit<FeedSource, 'service' | 'rooms' | 'webhookUrl'>;
type Follow = FeedSubscription & { roomId: string };

const UNSET: Source = { ready: false, enabled: true, reachable: true, secretSet: false, buttons: false };

export const feedsOf = perSpace(() => ({
  sources: new Map<FeedService, Source>(),
  follows: [] as Follow[],
}));

/** The outside services whose news the workspace takes, and the rooms that follow them. */
export function feedRoutes(all: Router): void {
  const routes = all.needing('feeds');

  routes.member('GET /api/workspace/feeds', ({ space }) =>
    FEED_SERVICES.map((service) => sourceOf(space, service)),
  );

  routes.member('POST /api/workspace/feeds/:service/url', (call) => {
    const secret = randomText(24);
    const service = changeSource(call, { ready: true, urlHint: secret.slice(-4) });
    const webhookUrl = `${call.world.origin()}/hooks/${service}/${secret}`;
    return { ...sourceOf(call.space, service), webhookUrl };
  });

  routes.member('PUT /api/workspace/feeds/:service', (call) => {
    const { space, fields } = call;
    const token = fields.optionalText('token');
    const service = changeSource(call, {
      ...(fields.has('secret') && { secretSet: fields.text('secret', 'Paste the secret.') !== '' }),
      ...(token !== null && { buttons: token !== '', tokenHint: token.slice(-4) || undefined }),
      ...(fields.has('enabled') && { enabled: fields.flag('enabled') }),
    });
    return sourceOf(space, service);
  });

  routes.member('DELETE /api/workspace/feeds/:service', (call) => {
    const service = changeSource(call, { ready: false, secretSet: false, urlHint: undefined });
    return sourceOf(call.space, service);
  });

  routes.member('GET /api/rooms/:roomId/feeds', ({ space, me, params }) => {
    const { id } = readable(space, params.roomId, me).record;
    return feedsOf(space).follows.flatMap(({ roomId, ...follow }) => (roomId === id ? [follow] : []));
  });

  routes.member('POST /api/rooms/:roomId/feeds', ({ space, me, params, fields }) => {
    const room = followableRoom(space, params.roomId, me);
    const service = fields.oneOf('service', FEED_SERVICES);
    const name = FEED_NAME[service];
    if (!feedsOf(space).sources.get(service)?.ready) {
      throw conflict(`${name} isn't set up for this workspace yet. A workspace owner sets it up.`);
    }
    const scope = scopeFrom(service, fields.text('scope', `Which ${FEED_SCOPE[service].noun}?`));
    const asked = featuresFrom(service, fields.ids('features'));
    const known = followOf(space, room.record.id, service, scope);
    const follow = known ?? { id: newId('follow'), roomId: room.record.id, service, scope, features: [] };
    const wanted = asked.length > 0 ? [...follow.features, ...asked] : FEATURES[service];
    follow.features = FEATURES[service].filter((feature) => wanted.includes(feature));
    if (!known) feedsOf(space).follows.push(follow);
    post(space, room, {
      body: `This room follows **${scopeLabel(service, scope)}** now: ${follow.features.join(', ')}.`,
      bot: { id: `relay_${service}`, name, kind: service },
    });
    return shown(follow);
  });

  routes.member('POST /api/rooms/:roomId/feeds/unsubscribe', ({ space, me, params, fields }) => {
    const room = followableRoom(space, params.roomId, me);
    const service = fields.oneOf('service', FEED_SERVICES);
    const scope = scopeFrom(service, fields.text('scope'));
    const follow = followOf(space, room.record.id, service, scope);
    if (!follow) {
      throw conflict(`This room doesn't follow “${scopeLabel(service, scope)}” on ${FEED_NAME[service]}.`);
    }
    const ended = featuresFrom(service, fields.ids('features'));
    follow.features = ended.length > 0 ? follow.features.filter((feature) => !ended.includes(feature)) : [];
    if (follow.features.length > 0) return { subscription: shown(follow) };
    const feeds = feedsOf(space);
    feeds.follows = feeds.follows.filter((other) => other !== follow);
    return { subscription: null };
  });
}

const shown = ({ roomId: _, ...follow }: Follow): FeedSubscription => follow;

function sourceOf(space: Space, service: FeedService): FeedSource {
  const { sources, follows } = feedsOf(space);
  const rooms = follows.flatMap(({ service: one, roomId, scope }) => {
    const roomName = space.conversations.get(roomId)?.record.name;
    return one === service && roomName ? [{ roomName, scope }] : [];
  });
  return { service, ...(sources.get(service) ?? UNSET), rooms };
}

function changeSource(call: MemberCall<'service'>, change: Partial<Source>): FeedService {
  ownersOnly(call);
  const service = FEED_SERVICES.find((one) => one === call.params.service);
  if (!service) throw badRequest("This server doesn't know that service.");
  const { sources } = feedsOf(call.space);
  sources.set(service, { ...(sources.get(service) ?? UNSET), ...change });
  return service;
}

const scopeFrom = (service: FeedService, typed: string) =>
  FEED_SCOPE[service].upper ? typed.toUpperCase() : typed;

function followOf(space: Space, roomId: string, service: FeedService, scope: string): Follow | undefined {
  return feedsOf(space).follows.find(
    (follow) => follow.roomId === roomId && follow.service === service && follow.scope === scope,
  );
}

function featuresFrom(service: FeedService, named: string[]): string[] {
  const unknown = named.find((feature) => !FEATURES[service].includes(feature));
  if (unknown) throw badRequest(`${FEED_NAME[service]} has no ${unknown}.`);
  return named;
}
