/*
 * Runs whole command lines through argsOf and compares what comes back: an object of arguments
 * when the line is understood, or the sentence of the refusal. The first table covers actions,
 * addresses and scopes for several services; the second adds words to one fixed /github
 * subscription to check its features and filters.
 */
import { argsOf } from '../fixtures';

/**
 * The order counts, because the refusal joins the known features in their own order and the
 * comparison is exact.
 */
const CHOICES =
  'Choose from issues, pulls, commits, releases, deployments, reviews, comments, branches, workflows.';

// Unsubscribing from GitHub with no repository means "*", while the other feeds ask for a scope in
// both directions. Filters are read only when subscribing, so drafts:off after unsubscribe is just
// an unknown word.
test.each<[string, unknown]>([
  ['/github', { action: 'help' }],
  ['/github ?', { action: 'help' }],
  ['/github subscribe list', { action: 'list' }],
  [
    '/github follow acme/atlas',
    'Try /github subscribe owner/repo, /github list, or /github help for everything it does.',
  ],
  ['/github subscribe', 'Which repository? /github subscribe owner/repo'],
  ['/github Unsubscribe acme', 'Which repository? /github unsubscribe owner/repo'],
  ['/github unsubscribe', { action: 'unsubscribe', repository: '*', features: [] }],
  [
    '/github unsubscribe acme/atlas.git commits',
    { action: 'unsubscribe', repository: 'acme/atlas', features: ['commits'] },
  ],
  ['/github unsubscribe acme/atlas drafts:off', `“drafts:off” isn't something to follow. ${CHOICES}`],
  [
    '/github subscribe https://www.GitHub.com/acme/atlas/',
    { action: 'subscribe', repository: 'acme/atlas', features: [] },
  ],

  ['/linear', { action: 'help' }],
  ['/linear list', { action: 'list' }],
  ['/linear ENG', 'Try /linear subscribe ENG, /linear list, or /linear help.'],
  ['/linear unsubscribe', 'Which team? /linear unsubscribe ENG'],
  ['/stripe subscribe', 'Which mode? /stripe subscribe live'],
  [
    '/linear subscribe eng Issues, comments',
    { action: 'subscribe', scope: 'eng', features: ['issues', 'comments'] },
  ],
  ['/pagerduty unsubscribe *', { action: 'unsubscribe', scope: '*', features: [] }],
  ['/jira subscribe OPS bugs, issues epics', 'Jira has no bugs, epics: choose from issues, comments.'],
])('%s', (line, expected) => {
  expect(argsOf(line)).toEqual(expected);
});

test.each<[string, object | string]>([
  ['Pulls reviews', { features: ['pulls', 'reviews'] }],
  [
    'workflows:all workflow:CI,"Deploy, then test" On:push,PULL_REQUEST',
    {
      features: ['workflows'],
      workflowMode: 'all',
      workflowNames: ['CI', 'Deploy, then test'],
      workflowEvents: ['push', 'pull_request'],
    },
  ],
  ['branches:default', { features: [], branches: null }],
  ['branches:x branches:main,release/*', { features: [], branches: ['main', 'release/*'] }],
  ['labels:bug,-wip,"good first issue"', { features: [], labels: ['bug', '-wip', 'good first issue'] }],
  [
    'drafts:off bots:on people:Workspace',
    { features: [], skipDrafts: true, skipBots: false, onlyMembers: true },
  ],
  ['pulls,commits', `“pulls,commits” isn't something to follow. ${CHOICES}`],
  ['workflows:some', 'workflows: is all (every run), failures, or changes (failures and the fix after).'],
  ['drafts:', "drafts: is on (hear about draft pull requests) or off (only once they're ready)."],
  ['bots:maybe', 'bots: is on, or off to skip Dependabot, Renovate and other bots.'],
  ['people:me', 'people: is everyone, or workspace for only people linked to this workspace.'],
])('/github subscribe acme/atlas %s', (words, expected) => {
  const follow = { action: 'subscribe', repository: 'acme/atlas' };
  expect(argsOf(`/github subscribe acme/atlas ${words}`)).toEqual(
    typeof expected === 'string' ? expected : { ...follow, ...expected },
  );
});
