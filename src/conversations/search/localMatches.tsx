/*
 * Finds conversations and members in what the workspace state already holds and draws them as two
 * lists. useLocalMatches reads that state, takes the search term out of the typed text, and runs
 * one finder over the conversations and another over agents and people together. The conversation
 * finder and the results both go through matchOf, so a conversation is searched by the same title
 * and detail that its row shows. The two components draw what the hook returned, and open the
 * chosen entry through the sheet's close.
 */
import { memoized } from '#/core/memoized';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { createFinder } from '#/core/text/finder';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Action, ActionList } from '#/ui/controls/lists';
import { Label } from '#/ui/controls/text';
import { openConversation, openScreen, profilePath } from '#/ui/navigation';
import { useSheet } from '#/ui/sheet';
import { conversationName } from '../lookup';
import { parseSearch } from './queries';

/** How many of each kind are shown. */
const MOST = 5;

interface ConversationMatch {
  id: string;
  isRoom: boolean;
  title: string;
  detail: string;
}

/** Finds agents also by what they are for. */
const findMembersAndPurposes = createFinder<Member>(({ displayName, handle, agent }) => [
  displayName,
  handle,
  agent?.purpose,
]);

/** Finds conversations by their names. Many contain members' names, so it is made anew when those change. */
const finder = memoized(
  (conversationTitle: WorkspaceContext['conversationTitle'], member: WorkspaceContext['member']) =>
    createFinder<ConversationRecord>((conversation) => {
      // A private chat isn't found if its agent is known: the agent itself is, and leads there.
      if (conversation.kind === 'agent' && member(conversation.agentId)) return [];
      // The detail is searched as well: a room can be found by its topic, and the fixed words for
      // the other kinds count too.
      const { title, detail } = matchOf(conversation, conversationTitle);
      return [title, detail];
    }),
);

/** What the phone knows by itself: conversations, people and agents. An empty text finds nothing. */
export function useLocalMatches(text: string): { conversations: ConversationMatch[]; members: Member[] } {
  const { conversations, conversationTitle, member, agents, people } = useWorkspaceValue((workspace) => ({
    conversations: workspace.state.conversations,
    conversationTitle: workspace.conversationTitle,
    member: workspace.member,
    agents: workspace.agents,
    people: workspace.people,
  }));
  const { from } = parseSearch(text);
  const term = (from ?? text).trim();
  if (!term) return { conversations: [], members: [] };
  // A named author is a member, so no conversations are offered then.
  const found = from ? [] : finder(conversationTitle, member)(conversations.values(), term, MOST);
  return {
    conversations: found.map((conversation) => matchOf(conversation, conversationTitle)),
    members: findMembersAndPurposes([...agents, ...people], term, MOST),
  };
}

function matchOf(
  conversation: ConversationRecord,
  conversationTitle: WorkspaceContext['conversationTitle'],
): ConversationMatch {
  // A room without a topic gets an empty detail. Any kind other than room and dm reads "Private
  // chat".
  const { id, kind, topic } = conversation;
  const isRoom = kind === 'room';
  return {
    id,
    isRoom,
    title: conversationName({ conversationTitle }, conversation),
    detail: isRoom ? (topic ?? '') : kind === 'dm' ? 'Direct message' : 'Private chat',
  };
}

/**
 * The heading is drawn even over an empty list, so the caller has to check the length first. The
 * navigation is handed to close instead of being called beside it, which leaves its timing to the
 * sheet.
 */
export function ConversationsFound({ conversations }: { conversations: ConversationMatch[] }) {
  const { close } = useSheet();
  return (
    <>
      <Label>Rooms and conversations</Label>
      <ActionList>
        {conversations.map(({ id, isRoom, title, detail }) => (
          <Action
            key={id}
            chevron
            icon={isRoom ? 'hash' : 'message-square'}
            label={title}
            sub={detail}
            onPress={() => close(() => openConversation(id))}
          />
        ))}
      </ActionList>
    </>
  );
}

export function MembersFound({ members }: { members: Member[] }) {
  const { close } = useSheet();
  return (
    <>
      <Label>People and agents</Label>
      <ActionList>
        {members.map(({ id, kind, displayName, handle, photoUrl, agent }) => (
          <Action
            key={id}
            chevron
            lead={<Avatar name={displayName} handle={handle} kind={kind} photo={photoUrl} size={30} />}
            label={displayName}
            sub={`@${handle}${agent?.purpose ? ` · ${agent.purpose}` : ''}`}
            onPress={() => close(() => openScreen(profilePath({ id, kind })))}
          />
        ))}
      </ActionList>
    </>
  );
}
