import type { Api } from '#/core/server/api';
import type { WorkspaceAction, WorkspaceState } from './state';
import type { WorkspaceStore } from './store';

/** Keeps the list of public rooms that the person could join, which changes with the person's own rooms. */
export function followOpenRooms(store: WorkspaceStore, api: Api): () => void {
  let known = '';

  function follow() {
    const joined = roomsOf(store.state());
    if (joined === known) return;
    known = joined;
    if (joined === '') return;
    api.browseRooms().then(
      (rooms) => {
        if (joined !== known) return;
        store.change({
          openRooms: rooms.filter((room) => !room.joined).map(({ id, name }) => ({ id, name })),
        });
      },
      () => {},
    );
  }

  follow();
  return store.subscribe((actions) => {
    if (actions.some(changesRooms)) follow();
  });
}

function roomsOf({ conversations }: WorkspaceState): string {
  return [...conversations.values()]
    .filter(({ kind }) => kind === 'room')
    .map(({ id }) => id)
    .sort()
    .join();
}

/** Messages change conversations too, but never which ones there are. */
function changesRooms(action: WorkspaceAction): boolean {
  if (action.type === 'event') return action.event.type.startsWith('conversation.');
  return ['loaded', 'hydrate', 'conversation'].includes(action.type);
}
