/*
 * Makes the command with which a room follows one outside service. The returned carrier answers
 * help first, then refuses if the server lacks feeds, then lists, subscribes or unsubscribes. The
 * wording comes from tables keyed by service, so one function serves them all.
 */
import { FEED_NAME, FEED_SCOPE, type FeedService, scopeLabel } from '#/core/records/feeds';
import { serverHas } from '#/core/server/features';
import { FEED_HELP } from '../../slash/followHelp';
import type { FeedArgs } from '../../slash/readers/follows';
import type { SlashOutcome } from '../../types';
import { DONE, refused } from '../outcomes';
import type { Carrier, CommandPlace } from '../place';

/** One command for each outside service, all alike. */
export function carryFeed(service: FeedService): Carrier<FeedArgs> {
  const name = FEED_NAME[service];

  return async (args, place) => {
    // Comes before the check of the server, so help can be read even where feeds aren't supported.
    if (args.action === 'help') {
      const title = `${name} in this room`;
      return { kind: 'result', title, text: FEED_HELP[service], insertable: false, icon: service };
    }
    if (!serverHas(place.workspace(), 'feeds')) {
      return refused(`This server can't follow ${name} yet. It needs updating.`);
    }
    // Arguments without a scope ask for the list; past this line TypeScript knows that `scope` and
    // `features` are there.
    if (!('scope' in args)) return listFollowed(service, place);

    const { feeds, roomId } = place;
    const { action, scope, features } = args;
    // An empty list becomes `undefined`, which JSON leaves out: `/linear subscribe eng` sends just
    // the service and the scope.
    const follow = { service, scope, features: features.length > 0 ? features : undefined };
    if (action === 'subscribe') {
      // The server posts a line about it in the room: that is enough.
      await feeds.subscribe(roomId, follow);
      return DONE;
    }
    // `left` is what remains of the subscription. Taking comments away from issues and comments
    // leaves issues, and the message names those; with nothing left it says that following has
    // ended.
    const { subscription: left } = await feeds.unsubscribe(roomId, follow);
    return place.done(
      left
        ? `This room still follows ${left.features.join(', ')} on ${scopeWords(service, left.scope)}.`
        : `This room no longer follows ${scopeWords(service, scope)}.`,
    );
  };
}

async function listFollowed(service: FeedService, place: CommandPlace): Promise<SlashOutcome> {
  const { noun, example } = FEED_SCOPE[service];
  // The room's subscriptions come for all services together, so the others are filtered out here.
  const followed = (await place.feeds.subscriptions(place.roomId)).filter(
    (follow) => follow.service === service,
  );
  return followed.length > 0
    ? place.done(
        followed
          .map(({ scope, features }) => `${scopeLabel(service, scope)}: ${features.join(', ')}`)
          .join(' · '),
      )
    : refused(`This room doesn't follow any ${FEED_NAME[service]} ${noun}. /${service} subscribe ${example}`);
}

/** "Linear ENG", "every Linear team" */
function scopeWords(service: FeedService, scope: string): string {
  const name = FEED_NAME[service];
  return scope === '*'
    ? `every ${name} ${FEED_SCOPE[service].noun}`
    : `${name} ${scopeLabel(service, scope)}`;
}
