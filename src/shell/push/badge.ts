import { useEffect, useState } from 'react';
import type { ConversationRecord } from '#/core/records/conversations';
import { useSession } from '#/core/session/context';
import { useWorkspaceValue } from '#/core/workspace/context';
import { totalOf } from '#/core/workspace/derived';
import { onForeground } from '#/platform/appState';
import { setBadge } from './notifications';
import { isLookedUp } from './routes';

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
  const ready = useWorkspaceValue(({ state }) => state.ready);
  const [waiting] = useState(() => totalOf(badgeOf));
  const here = useWorkspaceValue(({ state }) => waiting(state.conversations));
  const others = directory.flatMap(({ workspaces }) => workspaces).filter(({ id }) => id !== workspaceId);
  const count = others.reduce((total, { mentions }) => total + mentions, here);
  // A 0 counts only once the other workspaces are known too: something may be waiting there.
  const known = ready && (count > 0 || isLookedUp(directory));

  useEffect(() => {
    if (!known) return;
    setBadge(count);
    return onForeground((active) => {
      if (active) setBadge(count);
    });
  }, [known, count]);
}
