import { listOf, orElse, recordOf, text, word } from '#/core/records/check';
import type { FeedService, FeedSource, FeedSubscription } from '#/core/records/feeds';
import type { Calls } from './calls';

const asSource = recordOf<FeedSource>({
  service: word,
  rooms: orElse(listOf(recordOf<FeedSource['rooms'][number]>({ roomName: text, scope: text })), []),
});
const asSubscription = recordOf<FeedSubscription>({
  id: text,
  service: word,
  scope: text,
  features: orElse(listOf(text), []),
});
const asRest = recordOf<{ subscription: FeedSubscription | null }>({
  subscription: orElse(asSubscription, null),
});

/** One thing that a source is told at a time; an empty token removes it. */
type SourceChange = { secret: string } | { token: string } | { enabled: boolean };

/** Left out, the features are all that the service has. */
export interface FeedFollow {
  service: FeedService;
  scope: string;
  features?: string[];
}

/** The outside services that post in rooms, and which rooms follow them. */
export function feedCalls({ read }: Calls) {
  const source = (service: FeedService) => `/api/workspace/feeds/${encodeURIComponent(service)}`;
  const follows = (roomId: string) => `/api/rooms/${encodeURIComponent(roomId)}/feeds`;
  return {
    sources: () => read(listOf(asSource), 'GET', '/api/workspace/feeds'),
    /** The address made before stops working. */
    makeUrl: (service: FeedService) => read(asSource, 'POST', `${source(service)}/url`, {}),
    update: (service: FeedService, change: SourceChange) => read(asSource, 'PUT', source(service), change),
    remove: (service: FeedService) => read(asSource, 'DELETE', source(service)),

    subscriptions: (roomId: string) => read(listOf(asSubscription), 'GET', follows(roomId)),
    subscribe: (roomId: string, follow: FeedFollow) => read(asSubscription, 'POST', follows(roomId), follow),
    /** Answers what is left of the follow. */
    unsubscribe: (roomId: string, follow: FeedFollow) =>
      read(asRest, 'POST', `${follows(roomId)}/unsubscribe`, follow),
  };
}
