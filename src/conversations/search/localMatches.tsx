import { router } from 'expo-router';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { openConversation, profilePath } from '#/shell/navigation';
import { Avatar } from '#/ui/controls/avatar';
import { Action, ActionList } from '#/ui/controls/lists';
import { Label } from '#/ui/controls/text';
import { useSheet } from '#/ui/sheet';
import { placeName } from '../place/place';
import { matchesText, parseSearch } from './queries';

/** How many of each kind are shown. */
const MOST = 5;

interface Place {
  id: string;
  isRoom: boolean;
  title: string;
  detail: string;
}

/** What the phone knows by itself: conversations, people and agents. An empty text finds nothing. */
export function useLocalMatches(text: string): { places: Place[]; members: Member[] } {
  const { conversations, conversationTitle, member, agents, people } = useWorkspaceValue((workspace) => ({
    conversations: workspace.state.conversations,
    conversationTitle: workspace.conversationTitle,
    member: workspace.member,
    agents: workspace.agents,
    people: workspace.people,
  }));
  const { from } = parseSearch(text);
  const places = from ? [] : placesFor(text, conversations, { conversationTitle, member });
  const term = from ?? text;
  const members = [...agents, ...people].filter(({ displayName, handle, agent }) =>
    matchesText([displayName, handle, agent?.purpose], term),
  );
  return { places, members: members.slice(0, MOST) };
}

function placesFor(
  term: string,
  conversations: ReadonlyMap<string, ConversationRecord>,
  { conversationTitle, member }: Pick<WorkspaceContext, 'conversationTitle' | 'member'>,
): Place[] {
  const found: Place[] = [];
  for (const conversation of conversations.values()) {
    // The chat with a known agent is reached through the agent.
    if (conversation.kind === 'agent' && member(conversation.agentId)) continue;
    const isRoom = conversation.kind === 'room';
    const title = placeName({ conversationTitle }, conversation);
    const detail = isRoom
      ? (conversation.topic ?? '')
      : conversation.kind === 'dm'
        ? 'Direct message'
        : 'Private chat';
    if (!matchesText([title, detail], term)) continue;
    found.push({ id: conversation.id, isRoom, title, detail });
    if (found.length === MOST) break;
  }
  return found;
}

export function PlacesFound({ places }: { places: Place[] }) {
  const { close } = useSheet();
  return (
    <>
      <Label>Rooms and conversations</Label>
      <ActionList>
        {places.map(({ id, isRoom, title, detail }) => (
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
            onPress={() => close(() => router.push(profilePath({ id, kind })))}
          />
        ))}
      </ActionList>
    </>
  );
}
