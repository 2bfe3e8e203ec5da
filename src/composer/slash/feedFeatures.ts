import type { FeedService } from '#/core/records/feeds';

/** What a room can hear from each service, with more words where the name doesn't say it all. */
export const FEED_FEATURES: Record<FeedService, Record<string, string>> = {
  linear: {
    issues: 'opened, moved, assigned, reprioritised, deleted',
    comments: '',
    projects: 'project updates, in rooms that follow `*`',
  },
  sentry: {
    issues: 'new, regressed, resolved, archived, assigned',
    alerts: 'issue alert rules that fire',
    metrics: 'metric alerts: critical, warning, resolved',
  },
  pagerduty: {
    incidents: 'triggered, acknowledged, resolved',
    notes: '',
  },
  vercel: {
    production: 'deployments to production',
    previews: 'preview deployments',
  },
  jira: {
    issues: 'created, updated, deleted',
    comments: '',
  },
  stripe: {
    payments: 'failed payments and invoices, refunds',
    disputes: '',
    subscriptions: 'starting or ending',
    payouts: '',
  },
  bitbucket: {
    pulls: 'opened, updated, approved, changes asked for, merged, declined',
    pushes: 'commits and tags',
    pipelines: 'builds that fail, and pass again',
    comments: '',
  },
};
