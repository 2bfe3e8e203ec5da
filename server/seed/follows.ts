/*
 * Sets up what a space hears from outside: five feed sources in different states, two follows that
 * use them, and GitHub with its repositories, app and account links. It works by changing the
 * objects that the feed and GitHub helpers return. Repositories and app settings are replaced, but
 * follows and links are appended, so a second run over the same lists would double those.
 */
import type { FeedService } from '#/core/records/feeds';
import { feedsOf, sourceWith } from '../integrations/feedSources';
import { githubOf, newFollow } from '../integrations/github';
import { githubAppOf } from '../integrations/githubPeople';
import type { Space } from '../state/space';
import { momentOf } from './talkScript';

/** What the team's rooms hear from outside: some services work, one is off, one was never finished. */
export function seedFollows(space: Space): void {
  const at = (time: string, workdaysAgo = 0) => momentOf(space.world.clock.now(), workdaysAgo, time);
  // Each setup holds only what differs for that service. Sentry has both a delivery and an error,
  // vercel is switched off, and the empty object leaves pagerduty with little more than a key.
  const setups: [service: FeedService, setup: Partial<ReturnType<typeof sourceWith>>][] = [
    ['linear', { secret: 'demo', token: 'demo-x9v0', lastDeliveryAt: at('-35m') }],
    [
      'sentry',
      { secret: 'demo', lastDeliveryAt: at('-2h'), lastError: "its secret isn't the one saved here." },
    ],
    ['stripe', { secret: 'demo', lastDeliveryAt: at('-10m') }],
    ['vercel', { secret: 'demo', lastDeliveryAt: at('11:40', 9), enabled: false }],
    ['pagerduty', {}],
  ];
  for (const [service, setup] of setups) seedSource(space, service, setup);
  const { follows } = feedsOf(space);
  // The first follow uses the source that has an error, the second one that delivered ten minutes
  // ago, so both cases appear in a room.
  follows.push(
    {
      id: 'follow_crashes',
      roomId: 'room_engineering',
      service: 'sentry',
      scope: 'tidetable',
      features: ['issues', 'alerts'],
    },
    {
      id: 'follow_payouts',
      roomId: 'room_leads',
      service: 'stripe',
      scope: 'live',
      features: ['disputes', 'payouts'],
    },
  );
  seedGithub(space, at);
}

function seedGithub(space: Space, at: (time: string, workdaysAgo?: number) => string): void {
  const github = githubOf(space);
  github.repositories = ['harbor-studio/tidetable', 'harbor-studio/machines', 'harbor-studio/website'];
  // The id comes after the spread, so this fixed one replaces whatever newFollow may have set.
  github.follows.push({
    ...newFollow('room_engineering', 'harbor-studio/tidetable'),
    id: 'follow_tidetable',
  });
  const app = githubAppOf(space);
  app.settings = {
    verifiedAt: at('09:30', 40),
    botLogin: 'harbor-studio-bot',
    appId: 48213,
    installations: [{ account: 'harbor-studio' }],
    signIn: { clientId: 'demo' },
  };
  // The links show different stages: two members signed in, but only one of them acts as
  // themselves; the third was confirmed by another member and has no signedInAt; the last is
  // merely claimed.
  app.links.push(
    {
      memberId: 'member_ben',
      login: 'ben-okafor',
      status: 'confirmed',
      signedInAt: at('10:00', 30),
      actsAsSelf: true,
    },
    {
      memberId: 'member_emi',
      login: 'emitanaka',
      status: 'confirmed',
      signedInAt: at('10:20', 30),
      actsAsSelf: false,
    },
    {
      memberId: 'member_hugo',
      login: 'hugo-s',
      status: 'confirmed',
      confirmedBy: 'member_jonas',
      actsAsSelf: false,
    },
    { memberId: 'member_farid', login: 'counts-boats', status: 'claimed', actsAsSelf: false },
  );
}

function seedSource(space: Space, service: FeedService, setup: Partial<ReturnType<typeof sourceWith>>): void {
  // Later arguments win, so a setup could bring its own key. The result isn't used: the change
  // lasts because it is made on the object that sourceWith returns.
  Object.assign(sourceWith(space, service), { key: `demo-${service}-k7q2` }, setup);
}
