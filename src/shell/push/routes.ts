import type { PushData } from '#/core/records/account';
import { safeId } from '#/core/server/ids';
import type { Account } from '#/core/session/accounts';
import type { DirectoryEntry } from '#/core/session/context';

type PushRoute =
  | { to: 'none' | 'activity' }
  | { to: 'todo'; todoId: string }
  | { to: 'meetings'; meetingId: string }
  | { to: 'thread'; roomId: string; rootId: string; messageId?: string }
  | { to: 'room'; roomId: string; messageId?: string };

/** A notification's data as it came, with what isn't text or can't be an id left out. */
export function readPushData(data: Record<string, unknown>): PushData {
  const text = (value: unknown) => (typeof value === 'string' ? value : undefined);
  const id = (value: unknown) => safeId(value) ?? undefined;
  return {
    kind: text(data.kind),
    roomId: id(data.roomId),
    messageId: id(data.messageId),
    threadId: id(data.threadId),
    todoId: id(data.todoId),
    meetingId: id(data.meetingId),
    workspaceId: id(data.workspaceId),
    serverUrl: text(data.serverUrl),
  };
}

/** Where a notification leads. */
export function routeFor(data?: PushData): PushRoute {
  if (!data || data.kind === 'test') return { to: 'none' };
  const { kind, roomId, messageId, threadId, todoId, meetingId } = data;
  if (kind === 'todo') return todoId ? { to: 'todo', todoId } : { to: 'activity' };
  if ((kind === 'huddle_scheduled' || kind === 'huddle_reminder') && meetingId) {
    return { to: 'meetings', meetingId };
  }
  if (!roomId) return { to: 'activity' };
  // A message that starts a thread shows in its room; anything else about a thread shows the thread.
  if (threadId && (threadId !== messageId || kind !== 'message')) {
    return { to: 'thread', roomId, rootId: threadId, messageId };
  }
  return { to: 'room', roomId, messageId };
}

/** Of all places that notifications lead to, only this one is a tab. */
export const ACTIVITY = '/activity';

export function pathFor(route: PushRoute): string | null {
  switch (route.to) {
    case 'room':
      return `/room/${route.roomId}${route.messageId ? `?message=${route.messageId}` : ''}`;
    case 'thread':
      return `/thread/${route.rootId}?room=${route.roomId}${route.messageId ? `&message=${route.messageId}` : ''}`;
    case 'todo':
      return `/todos/${route.todoId}`;
    case 'meetings':
      return `/meetings?focus=${route.meetingId}`;
    case 'activity':
      return ACTIVITY;
    case 'none':
      return null;
  }
}

/** Whether any server has told of its workspaces yet. Before that, an empty directory means nothing. */
export function isLookedUp(directory: readonly DirectoryEntry[]): boolean {
  return directory.some(({ lastSeenAt }) => lastSeenAt !== null);
}

/** Whose notification it is. `workspaces` holds the ids of each server's workspaces. */
export function accountFor(
  { workspaceId, serverUrl }: PushData,
  accounts: readonly Account[],
  workspaces: ReadonlyMap<string, readonly string[]>,
): Account | undefined {
  const member = workspaceId && accounts.find(({ server }) => workspaces.get(server)?.includes(workspaceId));
  if (member) return member;
  if (!serverUrl) return accounts.length === 1 ? accounts[0] : undefined;
  const address = serverUrl.replace(/\/+$/, '').toLowerCase();
  return accounts.find(({ server }) => server.toLowerCase() === address);
}
