/*
 * Maps each follow command to its carrier: GitHub has one of its own, and the other services get
 * theirs from `carryFeed`.
 */
import type { FeedService } from '#/core/records/feeds';
import type { Carriers } from '../place';
import { carryFeed } from './feeds';
import { carryGithub } from './github';

export const followCarriers: Carriers<'github' | FeedService> = {
  github: carryGithub,
  linear: carryFeed('linear'),
  sentry: carryFeed('sentry'),
  pagerduty: carryFeed('pagerduty'),
  vercel: carryFeed('vercel'),
  jira: carryFeed('jira'),
  stripe: carryFeed('stripe'),
  bitbucket: carryFeed('bitbucket'),
};
