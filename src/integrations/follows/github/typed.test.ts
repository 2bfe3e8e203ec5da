/*
 * Pins down how typed repository names and comma-separated lists are read.
 */
import { isRepository, namesIn, workflowsIn } from './typed';

test.each([
  [' acme/web ', true],
  ['acme/web.js-2_b', true],
  ['acme', false],
  ['acme/', false],
  ['acme/web/tree', false],
  ['acme/my web', false],
  ['https://github.com/acme/web', false],
])('"%s" names a repository: %s', (typed, is) => {
  expect(isRepository(typed)).toBe(is);
});

test('names stand between commas, and each workflow counts once', () => {
  expect(namesIn(' main, release/*,, ')).toEqual(['main', 'release/*']);
  expect(workflowsIn('CI, ci, Deploy, , CI')).toEqual(['CI', 'Deploy']);
  // join() without an argument puts commas between the items, so these are 25 different names, of
  // which the first 20 are kept.
  expect(workflowsIn(Array.from({ length: 25 }, (_, i) => `Job ${i}`).join())).toHaveLength(20);
});
