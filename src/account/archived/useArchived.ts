import { useIsFocused } from 'expo-router';
import { useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';

/** The archived rooms and group conversations. Each list is loaded by itself, so that one stands while the other fails. */
export function useArchived() {
  const { api, ready, hasRooms, hasGroups } = useWorkspaceValue((now) => ({
    api: now.api,
    ready: now.state.ready,
    hasRooms: serverHas(now, 'room-archive'),
    hasGroups: serverHas(now, 'dm-archive'),
  }));
  const rooms = useLoaded(hasRooms ? 'rooms' : null, async () => {
    const conversations = await api.archivedConversations();
    return conversations.filter(({ kind }) => kind === 'room');
  });
  const groups = useLoaded(hasGroups ? 'groups' : null, () => api.archivedDms());
  const lists = [rooms, groups];

  const reload = () => Promise.all(lists.map((list) => list.reload()));
  // One that was opened from here may have been restored or deleted there.
  useOnChange(useIsFocused(), (focused) => {
    if (focused) reload();
  });

  return {
    rooms: rooms.value ?? [],
    groups: groups.value ?? [],
    waiting: !ready || lists.some(({ value, loading, error }) => !value && loading && error === undefined),
    /** Why a list is missing or may be out of date; a lost connection is said once. */
    errors: [...new Set(lists.flatMap(({ error }) => error ?? []))],
    reload,
    remove(id: string) {
      for (const { change } of lists) change((list) => list.filter((other) => other.id !== id));
    },
  };
}
