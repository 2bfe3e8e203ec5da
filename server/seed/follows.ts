import type { FeedService } from '#/core/records/feeds';
import { feedsOf } from '../integrations/feeds';
import { githubOf, newFollow } from '../integrations/github';
import type { Space } from '../state/space';
import { momentOf } from './talkScript';

const CONNECTED: [service: FeedService, lastHeard: string][] = [
  ['linear', '-35m'],
  ['sentry', '-2h'],
  ['stripe', '-10m'],
];

/** What the team's rooms hear from outside. */
export function seedFollows(space: Space): void {
  const { sources, follows } = feedsOf(space);
  for (const [service, lastHeard] of CONNECTED) {
    sources.set(service, {
      ready: true,
      enabled: true,
      reachable: true,
      lastDeliveryAt: momentOf(space.world.clock.now(), 0, lastHeard),
      urlHint: 'k7q2',
      secretSet: true,
      buttons: service === 'linear',
      tokenHint: service === 'linear' ? 'x9v0' : undefined,
    });
  }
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
  const github = githubOf(space);
  github.repositories = ['harbor-studio/tidetable', 'harbor-studio/machines', 'harbor-studio/website'];
  github.follows.push({
    ...newFollow('room_engineering', 'harbor-studio/tidetable'),
    id: 'follow_tidetable',
  });
}
