import { memoized } from '#/core/memoized';
import type { ConversationRecord } from '#/core/records/conversations';
import { compareNames } from '#/core/text/collation';
import type { WorkspaceState } from '#/core/workspace/state';
import { byRecent } from './latest';

type Conversations = WorkspaceState['conversations'];

const ofKind = (conversations: Conversations, kind: ConversationRecord['kind']) =>
  [...conversations.values()].filter((record) => record.kind === kind && !record.archivedAt);

/** Comparing names is slow on phones: the order stays until a room comes, goes or changes its name. */
export function roomOrder(): (conversations: Conversations) => string[] {
  let last: ConversationRecord[] = [];
  let order: string[] = [];
  return memoized((conversations) => {
    const rooms = ofKind(conversations, 'room');
    const same =
      rooms.length === last.length &&
      rooms.every(({ id, name }, index) => id === last[index]?.id && name === last[index]?.name);
    last = rooms;
    if (!same) {
      order = [...rooms].sort((a, b) => compareNames(a.name ?? '', b.name ?? '')).map(({ id }) => id);
    }
    return order;
  });
}

/** Direct and group messages, the one written in last at the top. */
export function directOrder(): (conversations: Conversations, latest: WorkspaceState['latest']) => string[] {
  return memoized((conversations, latest) =>
    ofKind(conversations, 'dm')
      .sort(byRecent(latest))
      .map(({ id }) => id),
  );
}
