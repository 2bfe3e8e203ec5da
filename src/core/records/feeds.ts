/** The outside services that post in the rooms following them, in the order of every list. */
export const FEED_SERVICES = [
  'linear',
  'sentry',
  'pagerduty',
  'vercel',
  'jira',
  'stripe',
  'bitbucket',
] as const;

export type FeedService = (typeof FEED_SERVICES)[number];

export const FEED_NAME: Record<FeedService, string> = {
  linear: 'Linear',
  sentry: 'Sentry',
  pagerduty: 'PagerDuty',
  vercel: 'Vercel',
  jira: 'Jira',
  stripe: 'Stripe',
  bitbucket: 'Bitbucket',
};

/** How a room follows a service. */
export interface FeedScope {
  /** What one scope is. */
  noun: string;
  /** The words for "*". */
  all: string;
  example: string;
  /** What an empty field shows. */
  placeholder: string;
  /** Scopes are written in capitals. */
  upper?: true;
}

export const FEED_SCOPE: Record<FeedService, FeedScope> = {
  linear: {
    noun: 'team',
    all: 'Every team',
    example: 'ENG',
    placeholder: 'ENG, or * for every team',
    upper: true,
  },
  sentry: {
    noun: 'project',
    all: 'Every project',
    example: 'web',
    placeholder: 'web, or * for every project',
  },
  pagerduty: {
    noun: 'service',
    all: 'Every service',
    example: 'checkout-api',
    placeholder: 'checkout-api, or * for every service',
  },
  vercel: {
    noun: 'project',
    all: 'Every project',
    example: 'web',
    placeholder: 'web, or * for every project',
  },
  jira: {
    noun: 'project',
    all: 'Every project',
    example: 'OPS',
    placeholder: 'OPS, or * for every project',
    upper: true,
  },
  stripe: {
    noun: 'mode',
    all: 'Live and test',
    example: 'live',
    placeholder: 'live, test, or * for both',
  },
  bitbucket: {
    noun: 'repository',
    all: 'Every repository',
    example: 'acme/web',
    placeholder: 'acme/web, or * for every repository',
  },
};

/** What a service posts, for a relay that doesn't describe itself. */
export const FEED_ABOUT: Record<FeedService, string> = {
  linear: 'Posts what happens in Linear in the rooms that follow a team.',
  sentry: 'Posts Sentry issues and alerts in the rooms that follow a project.',
  pagerduty: 'Posts PagerDuty incidents in the rooms that follow a service.',
  vercel: 'Posts Vercel deployments in the rooms that follow a project.',
  jira: 'Posts what happens in Jira in the rooms that follow a project.',
  stripe: 'Posts Stripe payments, disputes, subscriptions and payouts in the rooms that follow it.',
  bitbucket: 'Posts Bitbucket pull requests, pushes and builds in the rooms that follow a repository.',
};

/** The words for a followed scope. */
export function scopeLabel(service: FeedService, scope: string): string {
  const { all, upper } = FEED_SCOPE[service];
  if (scope === '*') return all;
  return upper ? scope.toUpperCase() : scope;
}

/** The webhook endpoint of one service. Its secret and its token are only ever sent to the server. */
export interface FeedSource {
  service: FeedService;
  ready: boolean;
  /** Turned off, nothing is posted, and rooms keep their follows. */
  enabled: boolean;
  lastDeliveryAt?: string;
  /** Why the last delivery was turned away. */
  lastError?: string;
  /** The service can reach this server. */
  reachable?: boolean;
  urlHint?: string;
  secretSet: boolean;
  /** The buttons on its messages work. */
  buttons: boolean;
  tokenHint?: string;
  rooms: { roomName: string; scope: string }[];
  /** The whole address comes only in the answer that makes it. */
  webhookUrl?: string;
}

/** A room's follow of one scope of a service; "*" is everything. */
export interface FeedSubscription {
  id: string;
  service: FeedService;
  scope: string;
  features: string[];
}
