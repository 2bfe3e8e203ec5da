/*
 * Holds the Markdown help for following outside services in a room. The GitHub text is written out
 * whole, while those for the other services are filled into one template from their names, scopes,
 * features and a few words of their own. They are put together once, when the module loads, and
 * then looked up by service.
 */
import { FEED_NAME, FEED_SCOPE, FEED_SERVICES, type FeedService } from '#/core/records/feeds';
import { FEED_FEATURES } from './feedFeatures';

/**
 * Nothing ties this text to the code that reads the filters, so a changed option or default has to
 * be changed here too. Backticks are escaped because they would end the template string.
 */
export const GITHUB_HELP = `**Follow a repository in this room**

\`/github subscribe owner/repo\` follows it. The workspace's GitHub App must be installed on the repository: a workspace owner connects it in Settings › Workspace › Connections.

- \`/github list\` shows what the room follows.
- \`/github unsubscribe owner/repo\` stops a repository, or only the features named after it.
- \`/github unsubscribe\` alone stops every repository of the room.

**What the room hears**

Issues, pulls, commits, releases and deployments are on unless you turn them off. Add reviews, comments, branches and workflows (GitHub Actions) by name: \`/github subscribe owner/repo reviews comments\`. Subscribing again only adds.

**Filters**

- \`branches:main,release/*\`: the branches of commits and Actions. Without it the default branch, with \`branches:*\` every one.
- \`labels:bug,-wip\`: only issues and pull requests with one of the labels. A minus leaves one out.
- \`drafts:off\`: a pull request only once it's ready for review.
- \`bots:off\`: nothing by Dependabot, Renovate or other apps.
- \`people:workspace\`: only people who have linked their GitHub login in this workspace.

**GitHub Actions**

- \`workflows:all\`: every run, updated live.
- \`workflows:changes\`: failures, and the first pass after one. This is the default.
- \`workflows:failures\`: failures only.
- \`workflow:CI,"Deploy prod"\`: only these workflows.
- \`on:push,schedule\`: only runs started like this.

A failed run says which job and step failed. A workspace owner can also show the end of its log, in Room details › GitHub.

Each pull request is one message, kept up to date with whom it's assigned to, its checks (its Actions runs) and its reviews. Everything after is in its thread.

All of this has buttons in Room details › GitHub.`;

interface FeedWords {
  /** What is typed to name one scope, or all. */
  scope: string;
  /** What the example asks for by name. */
  features: string;
  /**
   * Closes the help: how the service's messages look in the room and what goes to their threads.
   */
  messages: string;
}

/**
 * The type asks for words for each service, so a new one doesn't compile without them. `scope`
 * continues a sentence after “Name”, hence the small letter and no full stop. `features` are names
 * from `FEED_FEATURES` with spaces between them; they are plain strings, so a renamed feature
 * isn't caught by the compiler.
 */
const FEED_WORDS: Record<FeedService, FeedWords> = {
  linear: {
    scope: "a team's key (the letters before its issue numbers), or `*` for every team",
    features: 'issues',
    messages:
      'Each issue is one message, kept up to date with its status, priority, assignee and labels. What follows is in its thread.',
  },
  sentry: {
    scope: "a project's slug, or `*` for every project",
    features: 'issues alerts',
    messages:
      'Each issue is one message with its events and users, kept up to date. Alerts and what follows are in its thread.',
  },
  pagerduty: {
    scope: "a service's name (lower case, spaces as dashes) or its id, or `*` for every service",
    features: 'incidents',
    messages:
      'Each incident is one message, kept up to date with its state and who is on it. Notes and what follows are in its thread.',
  },
  vercel: {
    scope: "a project's name, or `*` for every project",
    features: 'production',
    messages: 'Each deployment is one message: Building, then Ready or Failed, with a Visit link.',
  },
  jira: {
    scope: "a project's key (the letters before its issue numbers), or `*` for every project",
    features: 'issues',
    messages:
      'Each issue is one message, kept up to date with its status, priority and assignee. What follows is in its thread.',
  },
  stripe: {
    scope: '`live` for live mode, `test` for test mode, or `*` for both',
    features: 'disputes payouts',
    messages: 'Each is one message that opens Stripe. Nothing that moves money is a button.',
  },
  bitbucket: {
    scope: '`workspace/repository`, a Bitbucket workspace alone for all its repositories, or `*` for all',
    features: 'pulls pipelines',
    messages:
      'Each pull request is one message, kept up to date with its reviews and changed files. View details shows its description, files and diffs. Approvals, comments and merges are in its thread.',
  },
};

/** "Follow a Linear team in this room" */
export function followWords(service: FeedService): string {
  // Stripe stands alone, as its scopes are modes and not things one would call “a Stripe …”. The
  // article is fixed, so a service's name has to go with “a”.
  const what = service === 'stripe' ? 'Stripe' : `a ${FEED_NAME[service]} ${FEED_SCOPE[service].noun}`;
  return `Follow ${what} in this room`;
}

function feedHelp(service: FeedService): string {
  const name = FEED_NAME[service];
  const { example } = FEED_SCOPE[service];
  const { scope, features, messages } = FEED_WORDS[service];
  // A feature with an empty description gets its name alone. For Linear this gives “- issues:
  // opened, moved, …” and then “- comments”, in the order they are written in `FEED_FEATURES`.
  const heard = Object.entries(FEED_FEATURES[service]).map(([feature, covers]) =>
    covers ? `- ${feature}: ${covers}` : `- ${feature}`,
  );
  // The text starts at the margin and keeps its blank lines because Markdown reads both: indented
  // lines could turn into code, and paragraphs would run together. The features end up behind the
  // example scope, so Sentry's last command closes with “issues alerts”.
  return `**${followWords(service)}**

\`/${service} subscribe ${example}\` follows it. Name ${scope}. A workspace owner sets up ${name} first, in Settings › Workspace › Connections.

- \`/${service} list\` shows what the room follows.
- \`/${service} unsubscribe ${example}\` stops it, or only the features named after it.

**What the room hears**

${heard.join('\n')}

All of it, unless you name some: \`/${service} subscribe ${example} ${features}\`.

${messages}`;
}

/**
 * Has to stay below `FEED_WORDS`, which `feedHelp` reads as soon as this runs. The cast is needed
 * because `Object.fromEntries` forgets which keys it was given; it holds as long as
 * `FEED_SERVICES` lists every service.
 */
export const FEED_HELP = Object.fromEntries(
  FEED_SERVICES.map((service) => [service, feedHelp(service)]),
) as Record<FeedService, string>;
