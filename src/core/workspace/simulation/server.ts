/*
 * Plays a chat server in memory for a client under trial. Calls of the API wait, act on the rooms,
 * and wait again before they answer, while changes go out as events through a class that replaces
 * the global WebSocket. The two ways have separate delays, so an event may overtake an answer or
 * lag behind it. Choices of chance come from the source passed in. The server must exist before
 * the client opens its socket, and a client gets events only after it has authenticated.
 */
import type { ConversationRecord, LatestPreview } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord } from '#/core/records/messages';
import type { Me, Workspace } from '#/core/records/workspace';
import { ApiError } from '#/core/server/request';
import { mentionsHandle } from '#/core/text/mentions';
import { person, room, workspace } from '../fixtures';
import { previewOf } from '../messages';
import type { Chance } from './chance';

/** Small, so that few messages make several pages. */
export const SIMULATED_PAGE = 6;

interface Room {
  id: string;
  name: string;
  /**
   * In order of creation, as new messages are appended. Pages, replies and the latest preview rely
   * on that order.
   */
  messages: MessageRecord[];
  pins: string[];
  /**
   * Null means that nothing was read. It is compared as an empty string, which sorts before every
   * time.
   */
  lastReadAt: string | null;
  /** The messages that Ana has read by marking only their thread. */
  read: Set<string>;
  /** Whether Ana, whose client is tried, is in it. */
  member: boolean;
  archivedAt: string | null;
}

/**
 * A server that does what Ben and Ana ask for. Its answers and its events take ways of their own, each as long
 * as it pleases; answers may fail and the socket may break.
 */
export function createSimulatedServer({ below, pick }: Chance) {
  const rooms = new Map<string, Room>(
    ['general', 'design', 'ops'].map((id) => [
      id,
      {
        id,
        name: id,
        messages: [],
        pins: [],
        lastReadAt: null,
        read: new Set(),
        member: true,
        archivedAt: null,
      },
    ]),
  );
  let ben = person('ben');
  // The connection that authenticated last. While it is null, events go nowhere and the client has
  // missed them.
  let socket: SimulatedSocket | null = null;
  let made = 0;
  let lastTime = 0;
  // Switches for whoever runs the simulation: failing makes calls fail by chance, refusing turns
  // away new connections.
  const trouble = { failing: false, refusing: false };
  /** With an inbox, Ana can mark a thread alone as read. */
  const inbox = below(2) === 0;
  const features = [...(workspace.capabilities?.features ?? []), ...(inbox ? ['inbox'] : [])];
  const atlas = { ...workspace, capabilities: { ...workspace.capabilities, features } } as Workspace;
  /** The messages that Ana has had on screen. */
  const seen = new Set<string>();
  /** Messages that count as read though Ana hasn't seen them. */
  const overlooked: string[] = [];

  /** By how much the phone's clock is off. */
  const drift = pick([0, 0, 3_600_000, -3_600_000]) ?? 0;
  // Times never repeat or go back: two calls in the same millisecond get t and t + 1. Pages and
  // read marks compare these strings, and with equal times a message could drop out between two
  // pages or count as read by mistake. ISO strings of one format sort as text in the order of
  // time.
  const now = () => {
    lastTime = Math.max(lastTime + 1, Date.now() + drift);
    return new Date(lastTime).toISOString();
  };

  class SimulatedSocket {
    static readonly OPEN = 1;
    readyState = 0;
    onopen: (() => void) | null = null;
    onmessage: ((event: { data: string }) => void) | null = null;
    onclose: (() => void) | null = null;
    onerror: (() => void) | null = null;
    /**
     * When the latest event is due. Later events may not be due before it.
     */
    private arrival = 0;

    constructor() {
      setTimeout(() => {
        // The client may have closed the socket before it opened.
        if (this.readyState !== 0) return;
        if (trouble.refusing) return this.lose();
        this.readyState = SimulatedSocket.OPEN;
        this.onopen?.();
      }, 20 + below(150));
    }
    send(text: string): void {
      if (JSON.parse(text).type !== 'auth') return;
      // Events that happen between opening and this moment don't reach the new connection, so the
      // client has to load what it lacks after it is ready.
      setTimeout(() => {
        if (this.readyState !== SimulatedSocket.OPEN) return;
        socket = this;
        this.deliver({ type: 'ready' });
      }, below(200));
    }
    /** Events arrive in the order in which things happened. */
    deliver(event: WorkspaceEvent): void {
      // Written out now, so that later edits to the same record don't change an event that is
      // still under way.
      const data = JSON.stringify(event);
      // The server sends some events twice.
      for (let times = below(20) === 0 ? 2 : 1; times > 0; times--) {
        // Keeps the order despite random delays: if one event is due at 200 ms and the next draws
        // 50, that one is due at 200 too, and timers for the same moment run in the order they
        // were set. A repeated event draws its own delay.
        this.arrival = Math.max(this.arrival, Date.now() + below(250));
        setTimeout(() => {
          // Events still under way when the connection goes are lost.
          if (this.readyState === SimulatedSocket.OPEN) this.onmessage?.({ data });
        }, this.arrival - Date.now());
      }
    }
    close(): void {
      this.readyState = 3;
      if (socket === this) socket = null;
    }
    lose(): void {
      // The state changes before the handlers run, so a handler that looks at the socket finds it
      // closed.
      this.close();
      this.onerror?.();
      this.onclose?.();
    }
  }
  // Client code that opens a WebSocket from now on gets the simulated one, bound to this server's
  // rooms.
  Object.assign(globalThis, { WebSocket: SimulatedSocket });

  const roomOf = (id: string): Room => {
    const found = rooms.get(id);
    // A room that Ana has left answers like one that doesn't exist.
    if (!found?.member) throw new ApiError('Not yours.', 403);
    return found;
  };
  const find = (id: string) =>
    [...rooms.values()].flatMap((place) => place.messages).find((m) => m.id === id);
  const repliesTo = (root: MessageRecord) =>
    rooms.get(root.roomId)?.messages.filter(({ parentId }) => parentId === root.id) ?? [];
  const tell = (roomId: string, event: WorkspaceEvent) => {
    // Ana hears nothing of rooms that she isn't in.
    if (rooms.get(roomId)?.member) socket?.deliver(event);
  };
  const tellChanged = (message: MessageRecord) => tell(message.roomId, { type: 'message.updated', message });

  /** Brings a thread's root up to date with its replies. */
  function count(root: MessageRecord): void {
    const replies = repliesTo(root);
    root.replyCount = replies.length;
    root.lastReplyAt = replies.at(-1)?.createdAt ?? null;
    // Authors by their latest reply, newest first, each once: replies by ben, ana, ben give ben,
    // ana.
    root.replyAuthorIds = [...new Set(replies.map(({ authorMemberId }) => authorMemberId ?? '').reverse())];
  }

  function post(roomId: string, authorMemberId: string, body: string, root?: MessageRecord): MessageRecord {
    const place = rooms.get(roomId) as Room;
    const message: MessageRecord = {
      id: `m${++made}`,
      roomId,
      parentId: root?.id ?? null,
      kind: 'message',
      authorMemberId,
      body,
      createdAt: now(),
    };
    place.messages.push(message);
    // The root gets no event of its own here. The client has to work out its new counts from the
    // created reply.
    if (root) count(root);
    tell(roomId, { type: 'message.created', message });
    return message;
  }

  function edit(message: MessageRecord): MessageRecord {
    message.body = `${message.body}'`;
    tellChanged(message);
    return message;
  }

  function remove(message: MessageRecord): void {
    const { id: messageId, roomId, parentId, authorMemberId, createdAt } = message;
    const place = rooms.get(roomId) as Room;
    place.pins = place.pins.filter((id) => id !== messageId);
    // A message with replies stays as an empty shell, so that its thread keeps a root. It is told
    // as an update, not as a deletion.
    if (repliesTo(message).length > 0) {
      Object.assign(message, { deleted: true, body: '', pinned: false });
      tellChanged(message);
      return;
    }
    place.messages = place.messages.filter((other) => other !== message);
    tell(roomId, { type: 'message.deleted', messageId, roomId, parentId, authorMemberId, createdAt });
    const root = parentId ? find(parentId) : undefined;
    if (!root) return;
    count(root);
    // An emptied shell goes with its last reply. Say m1 was deleted while m2 answered it: deleting
    // m2 brings the count to 0, and m1 is removed as well, with a second event.
    if (root.deleted && root.replyCount === 0) remove(root);
    else tellChanged(root);
  }

  function pin(message: MessageRecord): void {
    const place = rooms.get(message.roomId) as Room;
    message.pinned = !message.pinned;
    // Taken out first, so that a message is never listed twice and one pinned again goes to the
    // end.
    place.pins = place.pins.filter((id) => id !== message.id);
    if (message.pinned) place.pins.push(message.id);
    tell(place.id, { type: 'pin.changed', roomId: place.id, messageId: message.id, pinned: message.pinned });
  }

  function tellOfRoom(place: Room): void {
    // What concerns Ana alone is left out of the event, so the client must keep its own counters
    // and read mark. This goes past the membership check in tell: callers make sure that she is in
    // the room.
    const { unread, mentions, notify, lastReadAt, ...conversation } = recordOf(place);
    socket?.deliver({ type: 'conversation.updated', conversation });
  }

  /** What Ana hasn't read. */
  const newsOf = ({ messages, lastReadAt, read }: Room) =>
    messages.filter(
      ({ id, createdAt, deleted, authorMemberId }) =>
        createdAt > (lastReadAt ?? '') && !deleted && authorMemberId !== 'ana' && !read.has(id),
    );

  function see(messages: readonly MessageRecord[]): void {
    for (const { id } of messages) seen.add(id);
  }

  function overlook(news: MessageRecord[]): void {
    // A message that came while the mark was on its way can't be told from those that Ana has read.
    const until = new Date(Date.now() + drift - 1000).toISOString();
    // Creation times include the drift, and so does the limit, which makes them comparable.
    for (const { id, createdAt } of news) if (!seen.has(id) && createdAt < until) overlooked.push(id);
  }

  function countersOf(place: Room) {
    const unread = newsOf(place);
    return {
      unread: unread.length,
      mentions: unread.filter(({ body }) => mentionsHandle(body, 'ana')).length,
    };
  }

  function recordOf(place: Room): ConversationRecord {
    const { id, name, archivedAt, lastReadAt, pins } = place;
    const memberIds = place.member ? ['ana', 'ben'] : ['ben'];
    // Counters are worked out afresh from the messages, so nothing that posts, edits or removes
    // has to keep them up to date.
    return room(id, { name, archivedAt, lastReadAt, memberIds, pinCount: pins.length, ...countersOf(place) });
  }

  function latestOf({ messages }: Room): LatestPreview[] {
    // Replies count too. A room with nothing but deleted messages has no preview.
    const newest = messages.filter(({ deleted }) => !deleted).at(-1);
    return newest ? [previewOf(newest)] : [];
  }

  const live = () => [...rooms.values()].filter(({ member, archivedAt }) => member && !archivedAt);
  const archived = () => [...rooms.values()].filter(({ member, archivedAt }) => member && archivedAt);

  const answer =
    <Args extends unknown[], T>(read: (...args: Args) => T) =>
    async (...args: Args): Promise<T> => {
      await later(below(300));
      // A connection that died without a word holds its calls until they are given up.
      if (trouble.failing && below(8) === 0) {
        // One call in eight hangs for two minutes, and half of the others fail at once, so 9 of 16
        // fail while there is trouble. All of them fail before the call is carried out and leave
        // the rooms untouched.
        await later(120_000);
        throw new ApiError('No answer.', 0);
      }
      // Nobody answers, the server has too much to do, or a proxy answers while the server restarts.
      if (trouble.failing && below(2) === 0)
        throw new ApiError('Later.', pick([0, 0, 429, 503, 404]) ?? 0, true);
      // The call takes effect here, between the two delays. The copy freezes the answer at this
      // moment: what happens during the second delay is missing from it, though its event may
      // already have arrived. A call without a result gives null.
      const given = JSON.parse(JSON.stringify(read(...args) ?? null));
      await later(below(300));
      return given;
    };
  const nothing = answer(() => []);

  const me: Me = {
    user: { id: 'u', name: 'Ana', email: '' },
    member: person('ana'),
    workspace: atlas,
    workspaces: [],
  };
  const api = {
    me: answer(() => me),
    workspace: answer(() => atlas),
    members: answer(() => [person('ana'), ben]),
    conversations: answer(() => live().map(recordOf)),
    archivedConversations: answer(() => archived().map(recordOf)),
    latest: answer(() => live().flatMap(latestOf)),
    markRead: answer((id: string) => {
      const place = roomOf(id);
      // A room's mark covers its replies too, seen or not.
      overlook(newsOf(place).filter(({ parentId }) => !parentId));
      // Must come after overlook: once the mark is set, newsOf finds nothing. The new time is
      // later than that of every message so far.
      place.lastReadAt = now();
    }),
    readThread: answer((id: string) => {
      const root = find(id);
      if (!root || !inbox) throw new ApiError('Gone.', 404);
      const place = roomOf(root.roomId);
      // The root belongs to its thread. Only these messages are noted as read, and lastReadAt
      // stays put, because older messages outside the thread may still be unread.
      const news = newsOf(place).filter((message) => message === root || message.parentId === id);
      overlook(news);
      for (const message of news) place.read.add(message.id);
    }),
    messages: answer((id: string, before?: string | null) =>
      roomOf(id)
        .messages.filter(({ parentId, createdAt }) => !parentId && (!before || createdAt < before))
        .slice(-SIMULATED_PAGE),
    ),
    thread: answer((id: string) => {
      const root = find(id);
      if (!root) throw new ApiError('Gone.', 404);
      return { root, replies: repliesTo(root) };
    }),
    pins: answer((id: string) =>
      roomOf(id).pins.map((messageId) => ({ messageId, message: find(messageId), pinnedBy: 'ben' })),
    ),
    postMessage: answer((id: string, body: string, rootId?: string | null) => {
      // Looked up when the call is carried out, so a root that was deleted while the request
      // travelled makes it fail.
      const root = rootId ? find(rootId) : undefined;
      if (rootId && !root) throw new ApiError('Gone.', 404);
      return post(roomOf(id).id, 'ana', body, root);
    }),
    ...{ gateways: nothing, archivedDms: nothing, browseRooms: nothing, approvals: nothing },
    ...{ permissions: nothing, interruptedRuns: nothing, heldKnowledge: nothing },
    ...{ runs: nothing, runsSince: nothing },
  };

  // Undefined when Ana has no room that is open.
  const somewhere = () => pick(live());
  const something = () =>
    pick(
      somewhere()
        ?.messages.filter(({ deleted }) => !deleted)
        .slice(-10) ?? [],
    );
  // Does nothing when the picked room has no message left. Picked messages may be replies; the act
  // that answers one skips those, so Ben never starts a thread inside a thread.
  const withSomething = (act: (message: MessageRecord) => unknown) => () => {
    const message = something();
    if (message) act(message);
  };

  return {
    api,
    me,
    rooms,
    trouble,
    overlooked,
    inbox,
    /** Ana marks the newest message of a room as unread. */
    markUnread(roomId: string): void {
      const place = rooms.get(roomId) as Room;
      const newest = place.messages
        .filter((message) => !message.deleted && message.authorMemberId !== 'ana')
        .at(-1);
      if (!newest) return;
      // One millisecond before the newest message, so it alone counts as unread: times differ by
      // at least 1 ms, and an equal one isn't later than the mark.
      place.lastReadAt = new Date(Date.parse(newest.createdAt) - 1).toISOString();
      // Otherwise an earlier mark on its thread would still count it as read.
      place.read.delete(newest.id);
    },
    see,
    seeBefore: (roomId: string, time: string) =>
      see(rooms.get(roomId)?.messages.filter(({ createdAt }) => createdAt < time) ?? []),
    repliesTo,
    recordOf,
    latestOf,
    nameOfBen: () => ben.displayName,
    loseSocket: () => socket?.lose(),

    /** What others do, each as often as its number says. */
    others: [
      [10, () => post(somewhere()?.id ?? 'general', 'ben', below(5) === 0 ? 'hi @ana' : 'news')],
      [6, withSomething((root) => root.parentId ?? post(root.roomId, 'ben', 'reply', root))],
      [3, withSomething(edit)],
      [3, withSomething(remove)],
      [2, withSomething(pin)],
      [
        1,
        () => {
          ben = { ...ben, displayName: `${ben.displayName}'` };
          socket?.deliver({ type: 'member.updated', member: ben });
        },
      ],
      [
        1,
        () => {
          // Picks among all rooms, so that Ana can also come back to one. While she is out, Ben
          // leaves the room alone, for his other acts pick from those she is in.
          const place = pick([...rooms.values()]) as Room;
          place.member = !place.member;
          if (place.member) tellOfRoom(place);
          else socket?.deliver({ type: 'conversation.removed', conversationId: place.id });
        },
      ],
      [
        1,
        () => {
          // Archived rooms take part, so that they can be opened again. A new name is the id with
          // the number of messages made so far, such as ops12.
          const place = pick([...live(), ...archived()]);
          if (!place) return;
          if (below(2) === 0) place.name = `${place.id}${made}`;
          else place.archivedAt = place.archivedAt ? null : now();
          tellOfRoom(place);
        },
      ],
    ] as [number, () => unknown][],
  };
}

/**
 * Runs on setTimeout like the socket's delays, so fake timers move both.
 */
const later = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));
