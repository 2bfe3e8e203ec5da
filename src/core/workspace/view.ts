import { memoized } from '#/core/memoized';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Run } from '#/core/records/runs';
import type { Capabilities, Member } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import { compareNames } from '#/core/text/collation';
import { type RoomRef, roomRefs } from '#/core/text/rooms';
import type { WorkspaceContext } from './context';
import type { Operations } from './operations';
import { reuseList } from './reuse';
import { canManageSettings, canUseAgent } from './rules';
import { findMessage, ticketsByThread, type WorkspaceState } from './state';
import type { Parts, WorkspaceStore } from './store';
import { conversationTitle, dmOthers } from './titles';

const NO_CAPABILITIES: Capabilities = { files: false, mail: false, maxUploadBytes: 0, transcription: 'off' };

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

  const ofMembers = memoized((members: WorkspaceState['members']) => {
    const byHandle = memoized(
      () => new Map(Array.from(members.values(), (member) => [member.handle, member])),
    );
    const member: WorkspaceContext['member'] = (id) => (id ? members.get(id) : undefined);
    return {
      member,
      memberByHandle: (handle: string) => byHandle().get(handle.toLowerCase()),
      displayName: (id: string | null | undefined) => member(id)?.displayName || 'Removed member',
    };
  });
  const ofPlaces = memoized((members: WorkspaceState['members'], me: Member) => ({
    conversationTitle: (conversation: ConversationRecord) => conversationTitle(conversation, members, me),
    dmOthers: (conversation: ConversationRecord) => dmOthers(conversation, members, me),
  }));
  const ofConversations = memoized((conversations: WorkspaceState['conversations']) => {
    const chats = memoized(() =>
      firstBy(conversations.values(), ({ kind, agentId }) => kind === 'agent' && agentId),
    );
    return { agentChat: (agentId: string) => chats().get(agentId) };
  });
  const ofComputers = memoized((members: WorkspaceState['members'], gateways: WorkspaceState['gateways']) => {
    const agentGateway = (agentId: string) => gateways.get(members.get(agentId)?.agent?.gatewayId ?? '');
    return { agentGateway, agentOnline: (agentId: string) => agentGateway(agentId)?.online ?? false };
  });
  const ofRuns = memoized((runs: WorkspaceState['runs']) => {
    const lasting = memoized(() => [...runs.values()].filter((run) => !run.ephemeral));
    const tickets = memoized(() => ticketsByThread(lasting()));
    const running = memoized(() =>
      firstBy(lasting(), (run) => run.status === 'running' && run.agentMemberId),
    );
    return {
      agentRunning: (agentId: string) => running().get(agentId),
      ticketsFor: (threadRootId: string) => tickets().get(threadRootId) ?? NO_TICKETS,
    };
  });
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
    const me = state.members.get(self.id) ?? self;
    return {
      api,
      ...rest,
      state,
      me,
      capabilities: state.workspace.capabilities ?? NO_CAPABILITIES,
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
      ...ofConversations(state.conversations),
      ...ofComputers(state.members, state.gateways),
      ...ofRuns(state.runs),
      ...ofRights(me),
      ...ofMessages(state.messages, state.replies, state.roots),
    };
  });
  return () => build(store.parts());
}

function firstBy<T>(records: Iterable<T>, keyOf: (record: T) => string | false | null | undefined) {
  const first = new Map<string, T>();
  for (const record of records) {
    const key = keyOf(record);
    if (key && !first.has(key)) first.set(key, record);
  }
  return first;
}

/** Comparing names is slow on phones: the order stays until somebody comes, goes or changes theirs. */
function byName(belongs: (member: Member) => boolean) {
  let sorted: Member[] = [];
  return memoized((members: WorkspaceState['members']): Member[] => {
    const listed = [...members.values()].filter(belongs);
    const now = sorted.flatMap(({ id }) => members.get(id) ?? []).filter(belongs);
    const sameOrder =
      now.length === listed.length &&
      now.length === sorted.length &&
      now.every((member, index) => member.displayName === sorted[index]?.displayName);
    sorted = sameOrder ? now : listed.sort((a, b) => compareNames(a.displayName, b.displayName));
    return sorted;
  });
}

/** The person's rooms as others are told of them: the same list while no room and no name changed. */
function ownRoomRefs() {
  let last: Omit<RoomRef, 'joined'>[] = [];
  return memoized((conversations: WorkspaceState['conversations']) => {
    const rooms: typeof last = [];
    for (const { kind, id, name, private: closed = false } of conversations.values()) {
      if (kind === 'room' && name) rooms.push({ id, name, private: closed });
    }
    last = reuseList(last, rooms);
    return last;
  });
}
