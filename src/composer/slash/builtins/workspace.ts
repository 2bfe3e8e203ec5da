/*
 * Defines the commands with which a room follows outside services, and `help`. GitHub has an entry
 * and a reader of its own; the other services differ only in their words, so one entry is made for
 * each from `FEED_SERVICES`. Their order in that list is the order in which they are offered.
 */
import { FEED_SCOPE, FEED_SERVICES, type FeedService } from '#/core/records/feeds';
import { followWords } from '../followHelp';
import { readFeed, readGithub } from '../readers/follows';
import { readText } from '../readers/plain';
import type { SlashPlace } from '../types';
import { builtin } from './builtin';

const group = 'workspace';
/**
 * What is followed belongs to a room, so these commands aren't offered in other conversations.
 * `help` is offered everywhere.
 */
const rooms: readonly SlashPlace[] = ['room'];

/**
 * Keyed by `FeedService`, so a service without examples doesn't compile. They stand between the
 * general examples for "help" and "subscribe" and the one for "list".
 */
const FEED_EXAMPLES: Record<FeedService, readonly string[]> = {
  linear: ['/linear subscribe * projects', '/linear unsubscribe ENG comments'],
  sentry: ['/sentry subscribe api issues alerts', '/sentry unsubscribe web metrics'],
  pagerduty: ['/pagerduty subscribe * incidents', '/pagerduty unsubscribe checkout-api notes'],
  vercel: ['/vercel subscribe web production', '/vercel unsubscribe web previews'],
  jira: ['/jira subscribe * issues', '/jira unsubscribe OPS comments'],
  stripe: ['/stripe subscribe * disputes payouts', '/stripe unsubscribe live subscriptions'],
  bitbucket: ['/bitbucket subscribe acme/web pulls pipelines', '/bitbucket unsubscribe acme/web pushes'],
};

/**
 * `help` comes last, after the services.
 */
export const WORKSPACE_COMMANDS = [
  builtin({
    name: 'github',
    group,
    description: 'Follow a GitHub repository in this room',
    args: '[subscribe|unsubscribe|list|help] [owner/repo] [features…]',
    examples: [
      '/github help',
      '/github subscribe acme/atlas',
      '/github subscribe acme/atlas reviews workflows',
      '/github subscribe acme/atlas workflows:all workflow:CI,Deploy on:push',
      '/github subscribe acme/atlas branches:main,release/*',
      '/github subscribe acme/atlas labels:bug,-wip drafts:off bots:off',
      '/github subscribe acme/atlas people:workspace',
      '/github unsubscribe acme/atlas commits',
      '/github list',
    ],
    places: rooms,
    read: readGithub,
  }),
  ...FEED_SERVICES.map((service) => {
    // The noun ends up inside square brackets in the usage line, so it can't contain "]" without
    // being cut short.
    const { noun, example } = FEED_SCOPE[service];
    // `readFeed(service)` returns a reader bound to this service, so all of them share one parser.
    return builtin({
      name: service,
      group,
      description: followWords(service),
      args: `[subscribe|unsubscribe|list|help] [${noun}] [features…]`,
      examples: [
        `/${service} help`,
        `/${service} subscribe ${example}`,
        ...FEED_EXAMPLES[service],
        `/${service} list`,
      ],
      places: rooms,
      read: readFeed(service),
    });
  }),
  builtin({
    name: 'help',
    aliases: ['commands'],
    group,
    description: 'Every command you can use here',
    args: '[command]',
    read: readText,
  }),
];
