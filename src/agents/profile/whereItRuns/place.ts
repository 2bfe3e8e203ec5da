/*
 * Puts a computer's record into words and paths: the folder an agent gets by default, and whether
 * its requests can run now.
 */
import type { Gateway } from '#/core/records/workspace';
import { formatLastSeen } from '#/core/text/format';

/** The folder that an agent works in until somebody names another. */
export function defaultFolder(computer: Gateway | undefined, handle: string): string {
  // Slashes at the end are dropped before joining: "/srv/agents/" and "scout" give
  // "/srv/agents/scout".
  const root = computer?.info?.workRoot;
  return root ? `${root.replace(/\/+$/, '')}/${handle}` : `~/.wickloft/agents/${handle}`;
}

export function computerState(computer: Gateway | undefined, today: Date): string {
  if (!computer) return "No computer: it can't run until it has one.";
  const { name, online, lastSeenAt } = computer;
  if (online) return `${name} is online.`;
  return `${name} is offline, seen ${formatLastSeen(lastSeenAt, today)}. Its requests wait until it's back.`;
}
