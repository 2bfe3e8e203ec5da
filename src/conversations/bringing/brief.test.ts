/*
 * Checks that only an opening call on exactly this handle is cut, whatever its case.
 */
import { briefFor } from './brief';

test.each([
  ['  @Scout  compare hosts', 'compare hosts'],
  ['@scout', ''],
  ['hey @scout, compare hosts', 'hey @scout, compare hosts'],
  ['@scout-2 and @scout: compare hosts', '@scout-2 and @scout: compare hosts'],
])('%s', (text, brief) => expect(briefFor(text, 'scout')).toBe(brief));
