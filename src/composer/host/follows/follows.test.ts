/*
 * Types whole `/linear`, `/github` and similar lines into a test place and checks the outcome, the
 * request sent and the words shown. The first table covers what succeeds, the second the refusals,
 * and the third help. The answers at the top stand for a room that follows two Linear scopes, one
 * Sentry project and one repository.
 */
import { openPlace } from '../testing';

const features = ['feeds', 'github-notifications'];
const eng = { id: 'f1', service: 'linear', scope: 'eng', features: ['issues', 'comments'] };
const all = { id: 'f2', service: 'linear', scope: '*', features: ['projects'] };
const web = { id: 'f3', service: 'sentry', scope: 'web', features: ['issues'] };
const atlas = { id: 'g1', repository: 'acme/atlas', features: ['pulls', 'reviews'] };
/**
 * The feeds answer mixes in a Sentry subscription, so `/linear list` passes only if that one is
 * filtered out.
 */
const answers = {
  'GET /api/rooms/design/feeds': [eng, web, all],
  'POST /api/rooms/design/feeds': eng,
  'GET /api/rooms/design/github': [atlas],
};

// `left` is what the server says remains after unsubscribing: `null` means nothing, while leaving
// it out sets up no answer for those routes.
test.each<{ line: string; left?: object | null; sent?: string; says?: string }>([
  { line: '/linear list', says: 'ENG: issues, comments · Every team: projects' },
  { line: '/linear subscribe eng', sent: '{"service":"linear","scope":"eng"}' },
  {
    line: '/linear unsubscribe eng comments',
    left: { ...eng, features: ['issues'] },
    sent: '{"service":"linear","scope":"eng","features":["comments"]}',
    says: 'This room still follows issues on Linear ENG.',
  },
  {
    line: '/stripe unsubscribe *',
    left: null,
    sent: '{"service":"stripe","scope":"*"}',
    says: 'This room no longer follows every Stripe mode.',
  },
  { line: '/github list', says: 'acme/atlas: pulls, reviews' },
  {
    line: '/github subscribe acme/atlas branches:default on:push',
    sent: '{"repository":"acme/atlas","features":["workflows"],"branches":null,"workflowEvents":["push"]}',
  },
  {
    line: '/github unsubscribe acme/atlas reviews',
    left: { repository: 'acme/atlas', features: ['pulls'] },
    sent: '{"repository":"acme/atlas","features":["reviews"]}',
    says: 'This room still follows pulls on acme/atlas.',
  },
  {
    line: '/github unsubscribe',
    sent: '{"repository":"*","features":[]}',
    says: 'This room no longer follows *.',
  },
])('$line', async ({ line, left, sent, says }) => {
  const rest = { subscription: left };
  const unsubscribed = {
    'POST /api/rooms/design/feeds/unsubscribe': rest,
    'POST /api/rooms/design/github/unsubscribe': rest,
  };
  const place = await openPlace({
    features,
    answers: { ...answers, ...(left !== undefined && unsubscribed) },
  });
  // Both subscribing and the commands that say something end as 'done'; the lines below tell them
  // apart.
  expect(await place.type(line)).toEqual({ kind: 'done' });
  // A recorded call reads as method, path and body. Dropping the first two words and joining the
  // rest again leaves the body, even one with spaces in it.
  if (sent) expect(place.calls[0]?.split(' ').slice(2).join(' ')).toBe(sent);
  // Without `says`, nothing at all may be said, as when subscribing: the room gets its line from
  // the server.
  expect(place.said).toEqual(says ? [says] : []);
});

test.each([
  ['/github list', [], "This server can't follow GitHub repositories yet. It needs updating."],
  ['/jira list', [], "This server can't follow Jira yet. It needs updating."],
  ['/github list', features, "This room doesn't follow any repository. /github subscribe owner/repo"],
  ['/jira list', features, "This room doesn't follow any Jira project. /jira subscribe OPS"],
])('%s is refused on a server with %j', async (line, has, message) => {
  // The feeds still hold a Linear subscription, so `/jira list` has to be refused although the
  // answer isn't empty.
  const none = { 'GET /api/rooms/design/feeds': [eng], 'GET /api/rooms/design/github': [] };
  const place = await openPlace({ features: has, answers: none });
  expect(await place.type(line)).toEqual({ kind: 'error', message });
});

test.each([
  ['/github help', 'GitHub in this room', 'github'],
  ['/pagerduty', 'PagerDuty in this room', 'pagerduty'],
])('%s explains itself on every server', async (line, title, icon) => {
  // Opened without naming any features: help has to work with no support from the server. The bare
  // `/pagerduty` is read as a request for help too.
  const place = await openPlace();
  expect(await place.type(line)).toMatchObject({ kind: 'result', title, icon, insertable: false });
});
