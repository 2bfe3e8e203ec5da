import { useEffect } from 'react';
import type { ConversationRecord } from '#/core/records/conversations';
import { useSession } from '#/core/session/context';
import { useWorkspaceValue } from '#/core/workspace/context';
import { onForeground } from '#/platform/appState';
import { setBadge } from './notifications';

/** What a conversation adds to the number on the app's icon. */
export function badgeOf({
  kind,
  notify,
  mentions,
  unread,
}: Pick<ConversationRecord, 'kind' | 'notify' | 'mentions' | 'unread'>): number {
  if (notify === 'off') return 0;
  return kind === 'room' && notify === 'mentions' ? mentions : unread;
}

/** Keeps the number on the app's icon: what waits here, and mentions in the person's other workspaces. */
export function useBadge(): void {
  const { directory } = useSession();
  const workspaceId = useWorkspaceValue(({ state }) => state.workspace.id);
  const here = useWorkspaceValue(({ state }) => sum(Array.from(state.conversations.values(), badgeOf)));
  const others = directory.flatMap(({ workspaces }) => workspaces).filter(({ id }) => id !== workspaceId);
  const count = here + sum(others.map(({ mentions }) => mentions));

  useEffect(() => {
    setBadge(count);
    return onForeground((active) => {
      if (active) setBadge(count);
    });
  }, [count]);
}

function sum(numbers: number[]): number {
  return numbers.reduce((total, number) => total + number, 0);
}
