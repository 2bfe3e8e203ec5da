import type { Gateway } from '#/core/records/workspace';
import type { IconName } from '#/ui/icon';

/** The icon of what a computer seems to be. A Mac reports "darwin", which isn't Windows. */
export function computerIcon({ name, info }: Pick<Gateway, 'name' | 'info'>): IconName {
  const platform = info?.platform ?? '';
  if (/(?<!dar)win/i.test(platform)) return 'monitor';
  return /mini|server|linux/i.test(`${name} ${platform}`) ? 'server' : 'laptop';
}
