/*
 * Lets a room follow outside services and stop again, down to single features. Subscribing needs a
 * service that is set up; it then adds to the follow that the room has for that scope, or makes
 * one. Unsubscribing takes features away and removes the follow when none is left. Both bring the
 * scope into the same form first, because a follow is found by room, service and exact scope.
 */
import {
  FEED_NAME,
  FEED_SCOPE,
  FEED_SERVICES,
  type FeedService,
  type FeedSubscription,
  scopeLabel,
} from '#/core/records/feeds';
import { readable } from '../conversations/conversations';
import { badRequest, conflict } from '../http/refusal';
import type { Router } from '../http/router';
import { post } from '../messages/posting';
import { newId } from '../state/ids';
import type { Space } from '../state/space';
import { type FeedFollow, feedBot, feedsOf, isReady, sourceWith } from './feedSources';
import { followableRoom } from './follows';

/**
 * What can be followed for each service. The order counts too: follows list their features in it.
 */
const FEATURES: Record<FeedService, string[]> = {
  linear: ['issues', 'comments', 'projects'],
  sentry: ['issues', 'alerts', 'metrics'],
  pagerduty: ['incidents', 'notes'],
  vercel: ['production', 'previews'],
  jira: ['issues', 'comments'],
  stripe: ['payments', 'disputes', 'subscriptions', 'payouts'],
  bitbucket: ['pulls', 'pushes', 'pipelines', 'comments'],
};

/** The rooms that follow outside services. */
export function feedRoutes(all: Router): void {
  const routes = all.needing('feeds');

  routes.member('GET /api/rooms/:roomId/feeds', ({ space, me, params }) => {
    const { id } = readable(space, params.roomId, me).record;
    return feedsOf(space).follows.flatMap(({ roomId, ...follow }) => (roomId === id ? [follow] : []));
  });

  routes.member('POST /api/rooms/:roomId/feeds', ({ space, me, params, fields }) => {
    // Room, service, scope and features are all checked before the follow is touched, so a refused
    // call leaves it as it was.
    const room = followableRoom(space, params.roomId, me);
    const service = fields.oneOf('service', FEED_SERVICES);
    const name = FEED_NAME[service];
    if (!isReady(space, service)) {
      throw conflict(`${name} isn't set up for this workspace yet. A workspace owner sets it up.`);
    }
    const scope = scopeFrom(service, fields.text('scope', `Which ${FEED_SCOPE[service].noun}?`));
    const asked = featuresFrom(service, fields.ids('features'));
    const known = followOf(space, room.record.id, service, scope);
    // A new follow starts without features and gets them below, so new and known ones take the
    // same path.
    const follow = known ?? { id: newId('follow'), roomId: room.record.id, service, scope, features: [] };
    // A linear follow with 'projects' that is asked for 'issues' ends up with issues and projects.
    // Naming no feature means all three.
    const wanted = asked.length > 0 ? [...follow.features, ...asked] : FEATURES[service];
    // Filtering the fixed list, not the wanted one, drops duplicates and keeps the order.
    follow.features = FEATURES[service].filter((feature) => wanted.includes(feature));
    // A known follow was already changed in place; pushing it again would list it twice.
    if (!known) feedsOf(space).follows.push(follow);
    // A source that is switched off posts nothing, but the follow is saved all the same.
    if (sourceWith(space, service).enabled) {
      const body = `This room follows **${scopeLabel(service, scope)}** now: ${follow.features.join(', ')}.`;
      post(space, room, { body, bot: feedBot(service) });
    }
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
    // Naming no feature ends the whole follow. With issues and comments followed, ending comments
    // leaves issues.
    follow.features = ended.length > 0 ? follow.features.filter((feature) => !ended.includes(feature)) : [];
    if (follow.features.length > 0) return { subscription: shown(follow) };
    const feeds = feedsOf(space);
    // Puts a new array in the state, so other code has to read follows from feedsOf each time and
    // not hold on to it.
    feeds.follows = feeds.follows.filter((other) => other !== follow);
    return { subscription: null };
  });
}

const shown = ({ roomId: _, ...follow }: FeedFollow): FeedSubscription => follow;

/**
 * Where a service's scopes are upper case, 'eng' and 'ENG' become the same follow; elsewhere the
 * text stays as typed.
 */
const scopeFrom = (service: FeedService, typed: string) =>
  FEED_SCOPE[service].upper ? typed.toUpperCase() : typed;

function followOf(space: Space, roomId: string, service: FeedService, scope: string): FeedFollow | undefined {
  return feedsOf(space).follows.find(
    (follow) => follow.roomId === roomId && follow.service === service && follow.scope === scope,
  );
}

/**
 * Gives the names back unchanged, or refuses the call at the first one that the service doesn't
 * have. An empty list passes, and its meaning is up to the caller.
 */
function featuresFrom(service: FeedService, named: string[]): string[] {
  const unknown = named.find((feature) => !FEATURES[service].includes(feature));
  if (unknown) throw badRequest(`${FEED_NAME[service]} has no ${unknown}.`);
  return named;
}
