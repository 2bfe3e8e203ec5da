/*
 * Lets a room follow GitHub repositories, with the same order of steps as the feeds: help, the
 * check of the server, the list, then the change. It has a carrier of its own because a
 * subscription here names a repository and can carry further filters, such as branches and
 * workflow events.
 */
import { serverHas } from '#/core/server/features';
import { GITHUB_HELP } from '../../slash/followHelp';
import type { GithubArgs } from '../../slash/readers/follows';
import type { SlashOutcome } from '../../types';
import { DONE, refused } from '../outcomes';
import type { Carrier, CommandPlace } from '../place';

export const carryGithub: Carrier<GithubArgs> = async (args, place) => {
  if (args.action === 'help') {
    const title = 'GitHub in this room';
    return { kind: 'result', title, text: GITHUB_HELP, insertable: false, icon: 'github' };
  }
  if (!serverHas(place.workspace(), 'github-notifications')) {
    return refused("This server can't follow GitHub repositories yet. It needs updating.");
  }
  if (!('repository' in args)) return listFollowed(place);

  const { github, roomId } = place;
  // Everything but the action is sent when subscribing, so a filter that the reader adds to the
  // arguments reaches the server without a change here.
  const { action, ...follow } = args;
  if (action === 'subscribe') {
    // The server posts a line about it in the room: that is enough.
    await github.subscribe(roomId, follow);
    return DONE;
  }
  // Unsubscribing sends just these two fields. An empty `features` list is sent as it is, not left
  // out as with the feeds.
  const { repository, features } = follow;
  const { subscription: left } = await github.unsubscribe(roomId, { repository, features });
  return place.done(
    left
      ? `This room still follows ${left.features.join(', ')} on ${left.repository}.`
      : `This room no longer follows ${repository}.`,
  );
};

async function listFollowed(place: CommandPlace): Promise<SlashOutcome> {
  const followed = await place.github.subscriptions(place.roomId);
  return followed.length > 0
    ? place.done(
        followed.map(({ repository, features }) => `${repository}: ${features.join(', ')}`).join(' · '),
      )
    : refused("This room doesn't follow any repository. /github subscribe owner/repo");
}
