import { createBus } from '#/core/bus';
import { memoized } from '#/core/memoized';
import type { Me, Member, User, Workspace } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import type { Account } from '#/core/session/accounts';
import { type MentionLookup, setMentionLookup } from '#/core/text/mentions';
import type { RoomRef } from '#/core/text/rooms';
import { openCache } from './caching';
import type { Notice, WorkspaceSource } from './context';
import { goLive } from './live';
import { createLoads } from './loads';
import { followOpenRooms } from './openRooms';
import { createOperations } from './operations';
import type { EventConnection } from './socket';
import { initialState } from './state';
import { createStore } from './store';
import { createView } from './view';

/**
 * One workspace for as long as it is open. What the phone knows of it is there at once; `start` begins to
 * keep it current, and returns what ends that.
 *
 * An event comes through the socket to `live`. It changes the state (`reducer`), reaches the features
 * (`buses`), and may ask for more (`effects`). What is loaded (`loads`, `messageLoads`) changes the state
 * too, under whatever happened since it was asked for (`store`). Screens read all of it through `view`.
 */
export function openWorkspace(api: Api, account: Account, me: Me & { member: Member; workspace: Workspace }) {
  const store = createStore({
    state: initialState(me.workspace, me.member),
    connection: 'connecting',
    retryIn: null,
    openRooms: [],
    account,
    user: me.user,
  });
  let connection: EventConnection | null = null;
  const notices = createBus<Notice>();

  const keepCached = openCache(store, account.server);
  const loads = createLoads(store, api);
  const operations = createOperations(store, api, loads, notices.subscribe, () => connection);
  const current = createView(store, api, me.member, operations);
  const source: WorkspaceSource = { current, subscribe: store.subscribe };

  // Before any screen draws: their texts look up mentions with it.
  const lookup = mentionLookup(current);
  setMentionLookup(lookup);

  return {
    source,

    start(): () => void {
      setMentionLookup(lookup);
      const stopCaching = keepCached();
      const stopRooms = followOpenRooms(store, api);
      connection = goLive(store, { api, loads, current, notify: notices.emit });
      return () => {
        connection?.stop();
        connection = null;
        store.change({ connection: 'connecting', retryIn: null });
        stopRooms();
        stopCaching();
      };
    },

    /** The session's own records may change while the workspace is open. */
    updateSession: (changed: Account, user: User) => store.change({ account: changed, user }),
  };
}

function mentionLookup(current: WorkspaceSource['current']): MentionLookup {
  const byId = memoized((rooms: RoomRef[]) => new Map(rooms.map((room) => [room.id, room])));
  const byName = memoized((rooms: RoomRef[]) => new Map(rooms.map((room) => [room.name, room])));
  return {
    kind: (handle) => current().memberByHandle(handle)?.kind,
    name: (handle) => current().memberByHandle(handle)?.displayName || undefined,
    get me() {
      return current().me.handle;
    },
    room(name, id) {
      const { rooms } = current();
      return (id && byId(rooms).get(id)) || byName(rooms).get(name);
    },
  };
}
