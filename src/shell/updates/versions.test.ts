/*
 * Runs pairs of versions through `versionGap` and `isGentle` together.
 */
import { isGentle, versionGap } from './versions';

// Each row holds app, server, relation and gentleness. 1.10.0 against 1.9.0 proves that parts
// compare as numbers, and "1.4" that all three are required.
test.each([
  ['1.4.0', ' v1.4.0+build.7', 'same', false],
  ['1.4.0', '1.5.0', 'app-older', false],
  ['1.9.9', '2.0.0', 'app-older', false],
  ['1.4.0', '1.4.1', 'app-older', true],
  ['1.4.0-rc.2', '1.4.0-rc.10', 'app-older', true],
  ['1.4.0', '1.4.0-rc.1', 'app-newer', true],
  ['1.10.0', '1.9.0', 'app-newer', false],
  ['1.4.0', '1.4', 'unknown', false],
  ['1.4.0', undefined, 'unknown', false],
  ['1.4.0', '1.4.0_1', 'unknown', false],
] as const)('app %s, server %s: %s', (app, server, relation, gentle) => {
  const gap = versionGap(app, server);
  expect([gap.relation, isGentle(gap)]).toEqual([relation, gentle]);
});
