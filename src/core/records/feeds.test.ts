/*
 * Checks the label of a followed scope: "*" gives the service's own words, and only some services
 * get capitals.
 */
import { type FeedService, scopeLabel } from './feeds';

test.each<[FeedService, string, string]>([
  ['linear', 'eng', 'ENG'],
  ['jira', '*', 'Every project'],
  ['stripe', '*', 'Live and test'],
  ['sentry', 'Web', 'Web'],
  ['bitbucket', 'acme/web', 'acme/web'],
])('names what a room follows of %s: %s', (service, scope, label) => {
  expect(scopeLabel(service, scope)).toBe(label);
});
