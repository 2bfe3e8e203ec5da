/*
 * Turns the store's parts into the one context object that screens read. The returned function
 * asks the store for its parts, and `build` joins them with the operations and with lookups that
 * are grouped by the slice of state they read. So a lookup keeps its identity while its own slice
 * stays the same, even when the context around it is new. The indexes and sorted lists carry over
 * from one state to the next, which is why they are made once for each view.
 */
import { memoized } from '#/core/memoized';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Run } from '#/core/records/runs';
import type { Capabilities, Member } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import { compareNames, lettersOf } from '#/core/text/collation';
import { type RoomRef, roomRefs } from '#/core/text/rooms';
import type { WorkspaceContext } from './context';
import { changedIds, createOrder, groupsOf } from './derived';
import type { Operations } from './operations';
import { reuse } from './reuse';
import { canManageSettings, canUseAgent } from './rules';
import { findMessage, type WorkspaceState } from './state';
import type { Parts, WorkspaceStore } from './store';
import { conversationTitle, dmOthers } from './titles';

/**
 * Stands in until the workspace has its capabilities, so that readers needn't check for null.
 */
const NO_CAPABILITIES: Capabilities = { files: false, mail: false, maxUploadBytes: 0, transcription: 'off' };

/**
 * One shared array: a new empty one at each call would look like a change to whoever compares by
 * identity.
 */
const NO_TICKETS: Run[] = [];

/**
 * The workspace as the screens see it. Everything worked out from the state is worked out when somebody
 * asks, and kept until the part that it reads has changed.
 */
export function createView(store: WorkspaceStore, api: Api, self: Member, operations: Operations) {
  const people = byName((member) => member.kind === 'human');
  const agents = byName((member) => member.kind === 'agent' && !member.hidden);
  const ownRooms = ownRoomRefs();
  const rooms = memoized(roomRefs);
  // If several members share a handle, the last of the group is the one found.
  const handles = groupsOf<Member, Member | undefined>(
    ({ handle }) => handle,
    (members) => members.at(-1),
  );
  const chats = groupsOf<ConversationRecord, ConversationRecord | undefined>(
    ({ kind, agentId }) => kind === 'agent' && agentId,
    ([first]) => first,
  );
  const running = groupsOf<Run, Run | undefined>(
    (run) => run.status === 'running' && !run.ephemeral && run.agentMemberId,
    ([first]) => first,
  );
  const tickets = groupsOf<Run, Run[]>((run) => !run.ephemeral && ticketPlace(run), ticketsOf);

  const ofMembers = memoized((members: WorkspaceState['members']) => {
    // Memoized inside, so that a change of members costs no new index until somebody looks up a
    // handle.
    const byHandle = memoized(() => handles(members));
    const member: WorkspaceContext['member'] = (id) => (id ? members.get(id) : undefined);
    return {
      member,
      // Only the handle asked for is lowercased here, not the index's keys.
      memberByHandle: (handle: string) => byHandle().get(handle.toLowerCase()),
      displayName: (id: string | null | undefined) => member(id)?.displayName || 'Removed member',
    };
  });
  const ofPlaces = memoized((members: WorkspaceState['members'], me: Member) => ({
    conversationTitle: (conversation: ConversationRecord) => conversationTitle(conversation, members, me),
    dmOthers: (conversation: ConversationRecord) => dmOthers(conversation, members, me),
  }));
  const ofChats = memoized((byAgent: ReturnType<typeof chats>) => ({
    agentChat: (agentId: string) => byAgent.get(agentId),
  }));
  // Reads two slices, so these functions are renewed when either the members or the gateways
  // change. An agent whose gateway isn't in the map counts as offline.
  const ofComputers = memoized((members: WorkspaceState['members'], gateways: WorkspaceState['gateways']) => {
    const agentGateway = (agentId: string) => gateways.get(members.get(agentId)?.agent?.gatewayId ?? '');
    return { agentGateway, agentOnline: (agentId: string) => agentGateway(agentId)?.online ?? false };
  });
  const ofRunning = memoized((byAgent: ReturnType<typeof running>) => ({
    agentRunning: (agentId: string) => byAgent.get(agentId),
  }));
  const ofTickets = memoized((byThread: ReturnType<typeof tickets>) => ({
    ticketsFor: (threadRootId: string) => byThread.get(threadRootId) ?? NO_TICKETS,
  }));
  const ofRights = memoized((me: Member) => ({
    canUseAgent: (agent: Member) => canUseAgent(agent, me),
    canManageAgent: (agent: Member) => Boolean(agent.agent && canManageSettings(agent.agent, me)),
  }));
  const ofMessages = memoized(
    (
      messages: WorkspaceState['messages'],
      replies: WorkspaceState['replies'],
      roots: WorkspaceState['roots'],
    ) => ({ findMessage: (id: string) => findMessage({ messages, replies, roots }, id) }),
  );

  const build = memoized((parts: Parts): WorkspaceContext => {
    const { state, openRooms, ...rest } = parts;
    // The record in the state wins, since it follows changes of name or role. `self`, from when
    // the view was made, serves only while the map lacks the person.
    const me = state.members.get(self.id) ?? self;
    return {
      api,
      ...rest,
      state,
      me,
      capabilities: state.workspace.capabilities ?? NO_CAPABILITIES,
      // A getter, like the two below, so that nobody pays for sorting a list that no screen reads.
      // Copying the context with a spread would run all three.
      get people() {
        return people(state.members);
      },
      get agents() {
        return agents(state.members);
      },
      get rooms() {
        return rooms(ownRooms(state.conversations), openRooms);
      },
      ...operations,
      ...ofMembers(state.members),
      ...ofPlaces(state.members, me),
      ...ofChats(chats(state.conversations)),
      ...ofComputers(state.members, state.gateways),
      ...ofRunning(running(state.runs)),
      ...ofTickets(tickets(state.runs)),
      ...ofRights(me),
      ...ofMessages(state.messages, state.replies, state.roots),
    };
  });
  return () => build(store.parts());
}

/** The message below which a run has its ticket. A private chat has no threads, and its runs needn't name one. */
export function ticketPlace({ threadRootId, triggerMessageId }: Run): string | null | undefined {
  // `||` passes over an empty thread id too, not only a missing one.
  return threadRootId || triggerMessageId;
}

/** The newest run of every agent that worked in a thread, oldest first. */
function ticketsOf(runs: Run[]): Run[] {
  const newest = new Map<string, Run>();
  for (const run of runs) {
    const held = newest.get(run.agentMemberId);
    // On equal times the run met first stays.
    if (!held || held.createdAt < run.createdAt) newest.set(run.agentMemberId, run);
  }
  // A map keeps an agent at the place of its first run, so the order has to be made anew. With
  // runs of A at 1 and 5 and of B at 3, A is held with 5, and the result is B, A.
  return [...newest.values()].sort((a, b) =>
    a.createdAt < b.createdAt ? -1 : Number(a.createdAt > b.createdAt),
  );
}

function byName(belongs: (member: Member) => boolean) {
  // `changed` and `order` remember the last call, so each list needs its own pair and must see the
  // member maps in turn.
  const changed = changedIds<Member>(({ id }) => id);
  const order = createOrder(compareNames, lettersOf);
  return memoized((members: WorkspaceState['members']): Member[] => {
    // Without a name the id drops out of the order: the member is gone, or no longer belongs to
    // this list.
    const ids = order(changed(members), (id) => {
      const member = members.get(id);
      return member && belongs(member) ? member.displayName : undefined;
    });
    // Records are read from the newest map, since one may have changed while its name, and so its
    // place, stayed the same.
    return ids.flatMap((id) => members.get(id) ?? []);
  });
}

/** The person's rooms as mentions need them: the same list while no room and no name changed. */
function ownRoomRefs() {
  type Ref = Omit<RoomRef, 'joined'>;
  const changed = changedIds<ConversationRecord>(({ id }) => id);
  const refs = new Map<string, Ref>();
  let list: Ref[] = [];
  return (conversations: WorkspaceState['conversations']): Ref[] => {
    let news = false;
    for (const id of changed(conversations)) {
      // A conversation that is gone has no kind here, so it ends up without a ref and is deleted
      // below.
      const { kind, name, private: closed = false } = conversations.get(id) ?? {};
      const held = refs.get(id);
      const ref = kind === 'room' && name ? reuse(held, { id, name, private: closed }) : undefined;
      // Also passes over what never was a named room, where both are undefined. A new unread count
      // stops here as well, because name and privacy are the same.
      if (ref === held) continue;
      news = true;
      if (ref) refs.set(id, ref);
      else refs.delete(id);
    }
    // A new array only on news: its identity is what tells `rooms` to work again.
    if (news) list = [...refs.values()];
    return list;
  };
}
