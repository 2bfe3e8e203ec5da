/*
 * Checks which icon a name and platform give, and that "Darwin", in either case, isn't taken for
 * Windows.
 */
import { computerIcon } from './kind';

test.each([
  ['Studio Mac', undefined, 'laptop'],
  ['Studio Mac', 'darwin', 'laptop'],
  ['Mac Mini', 'Darwin', 'server'],
  ['Reception', 'linux', 'server'],
  ['Build server', 'win32', 'monitor'],
  ['Reception', 'Microsoft Windows', 'monitor'],
])('%s with "%s" is a %s', (name, platform, icon) => {
  expect(computerIcon({ name, info: { platform } })).toBe(icon);
});
