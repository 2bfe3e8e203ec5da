import type { ConversationRecord } from '#/core/records/conversations';
import type { Api } from '#/core/server/api';
import { changedIds } from './derived';
import { createRetry, isRefusal } from './retry';
import type { WorkspaceStore } from './store';

/** Keeps the list of public rooms that the person could join, which changes with the person's own rooms. */
export function followOpenRooms(store: WorkspaceStore, api: Api): () => void {
  const changed = changedIds<ConversationRecord>(({ id }) => id);
  const joined = new Set<string>();
  // While offline it only fails again.
  const retry = createRetry(() => (store.parts().connection === 'online' ? load() : retry.later()));
  let asked = 0;

  function load() {
    retry.cancel();
    asked += 1;
    const turn = asked;
    api.browseRooms().then(
      (rooms) => {
        if (turn !== asked) return;
        store.change({
          openRooms: rooms.filter((room) => !room.joined).map(({ id, name }) => ({ id, name })),
        });
      },
      (failure) => {
        if (turn === asked && !isRefusal(failure)) retry.later();
      },
    );
  }

  function follow() {
    const { conversations } = store.state();
    let news = false;
    for (const id of changed(conversations)) {
      const isRoom = conversations.get(id)?.kind === 'room';
      if (isRoom === joined.has(id)) continue;
      news = true;
      if (isRoom) joined.add(id);
      else joined.delete(id);
    }
    if (news && joined.size > 0) load();
  }

  follow();
  const stop = store.subscribe(follow);
  return () => {
    stop();
    retry.cancel();
    // Answers that are still on their way come too late.
    asked += 1;
  };
}
