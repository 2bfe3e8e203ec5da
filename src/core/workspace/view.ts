import type { ConversationRecord } from '#/core/records/conversations';
import type { Run } from '#/core/records/runs';
import type { Capabilities, Member } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import { compareNames } from '#/core/text/collation';
import { type RoomRef, roomRefs } from '#/core/text/rooms';
import type { WorkspaceContext } from './context';
import { kept } from './kept';
import type { Operations } from './operations';
import { canManageSettings, canUseAgent } from './rules';
import { findMessage, ticketsByThread, type WorkspaceState } from './state';
import type { WorkspaceStore } from './store';
import { conversationTitle, dmOthers } from './titles';

const NO_CAPABILITIES: Capabilities = { files: false, mail: false, maxUploadBytes: 0, transcription: 'off' };

const NO_TICKETS: Run[] = [];

/**
 * The workspace as the screens see it. Everything worked out from the state is worked out when somebody
 * asks, and kept until the part that it reads has changed.
 */
export function createView(store: WorkspaceStore, api: Api, self: Member, operations: Operations) {
  const people = kept((members: WorkspaceState['members']) =>
    byName(members, (member) => member.kind === 'human'),
  );
  const agents = kept((members: WorkspaceState['members']) =>
    byName(members, (member) => member.kind === 'agent' && !member.hidden),
  );
  const ownRooms = keptRooms();
  const rooms = kept(roomRefs);

  const ofMembers = kept((members: WorkspaceState['members']) => {
    const byHandle = kept(() => new Map(Array.from(members.values(), (member) => [member.handle, member])));
    const member: WorkspaceContext['member'] = (id) => (id ? members.get(id) : undefined);
    return {
      member,
      memberByHandle: (handle: string) => byHandle().get(handle.toLowerCase()),
      displayName: (id: string | null | undefined) => member(id)?.displayName || 'Removed member',
    };
  });
  const ofPlaces = kept((members: WorkspaceState['members'], me: Member) => ({
    conversationTitle: (conversation: ConversationRecord) => conversationTitle(conversation, members, me),
    dmOthers: (conversation: ConversationRecord) => dmOthers(conversation, members, me),
  }));
  const ofConversations = kept((conversations: WorkspaceState['conversations']) => ({
    agentChat(agentId: string) {
      for (const conversation of conversations.values()) {
        if (conversation.kind === 'agent' && conversation.agentId === agentId) return conversation;
      }
    },
  }));
  const ofComputers = kept((members: WorkspaceState['members'], gateways: WorkspaceState['gateways']) => {
    const agentGateway = (agentId: string) => gateways.get(members.get(agentId)?.agent?.gatewayId ?? '');
    return { agentGateway, agentOnline: (agentId: string) => agentGateway(agentId)?.online ?? false };
  });
  const ofRuns = kept((runs: WorkspaceState['runs']) => {
    const lasting = kept(() => [...runs.values()].filter((run) => !run.ephemeral));
    const tickets = kept(() => ticketsByThread(lasting()));
    return {
      agentRunning: (agentId: string) =>
        lasting().find((run) => run.agentMemberId === agentId && run.status === 'running'),
      ticketsFor: (threadRootId: string) => tickets().get(threadRootId) ?? NO_TICKETS,
    };
  });
  const ofRights = kept((me: Member) => ({
    canUseAgent: (agent: Member) => canUseAgent(agent, me),
    canManageAgent: (agent: Member) => Boolean(agent.agent && canManageSettings(agent.agent, me)),
  }));
  const ofMessages = kept(
    (
      messages: WorkspaceState['messages'],
      replies: WorkspaceState['replies'],
      roots: WorkspaceState['roots'],
    ) => ({ findMessage: (id: string) => findMessage({ messages, replies, roots }, id) }),
  );

  const build = kept((parts: ReturnType<WorkspaceStore['parts']>): WorkspaceContext => {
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

function byName(members: WorkspaceState['members'], test: (member: Member) => boolean): Member[] {
  return [...members.values()].filter(test).sort((a, b) => compareNames(a.displayName, b.displayName));
}

/** The person's rooms as others are told of them: the same list while no room and no name changed. */
function keptRooms() {
  let last: Omit<RoomRef, 'joined'>[] = [];
  return kept((conversations: WorkspaceState['conversations']) => {
    const rooms: typeof last = [];
    for (const { kind, id, name, private: closed = false } of conversations.values()) {
      if (kind === 'room' && name) rooms.push({ id, name, private: closed });
    }
    const same =
      rooms.length === last.length &&
      rooms.every((room, index) => {
        const before = last[index];
        return room.id === before?.id && room.name === before.name && room.private === before.private;
      });
    if (!same) last = rooms;
    return last;
  });
}
