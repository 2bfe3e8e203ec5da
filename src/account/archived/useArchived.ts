import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import type { WorkspaceEvent } from '#/core/records/events';
import { serverHas } from '#/core/server/features';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';

/** The archived rooms and group conversations. Each list is loaded by itself, so that one stands while the other fails. */
export function useArchived() {
  const { api, hasRooms, hasGroups } = useWorkspaceValue((now) => ({
    api: now.api,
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
  const remove = (id: string) => {
    for (const { change } of lists) change((list) => list.filter((other) => other.id !== id));
  };

  // What others archive, restore or delete meanwhile.
  const follow = useEffectEvent((event: WorkspaceEvent) => {
    if (event.type === 'conversation.removed') remove(event.conversationId);
    if (event.type !== 'conversation.updated') return;
    const { id, archivedAt } = event.conversation;
    const listed = lists.some(({ value }) => value?.some((other) => other.id === id));
    if (listed !== Boolean(archivedAt)) for (const { reloadWithin } of lists) reloadWithin(400);
  });
  useEffect(() => onWorkspaceEvent((event) => follow(event)), []);
  // The person may have opened a conversation from here, and restored or deleted it there.
  useOnChange(useIsFocused(), (focused) => {
    if (focused) reload();
  });

  return {
    rooms: rooms.value ?? [],
    groups: groups.value ?? [],
    waiting: lists.some(({ value, loading, error }) => !value && loading && error === undefined),
    /** Why a list is missing or may be out of date; a lost connection is said once. */
    errors: [...new Set(lists.flatMap(({ error }) => error ?? []))],
    reload,
    remove,
  };
}
