/*
 * Draws who takes part in a conversation as one long list: agents, a heading, then people. Both
 * groups are flattened into keyed entries, which are drawn by their kind. With few people the list
 * stands alone; with more, a search wraps it and calls the same drawing function with the people
 * it found. Choosing to add people replaces the whole list until that is done.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Button } from '#/ui/controls/button';
import { GroupedRow } from '#/ui/controls/lists';
import { Hint, Label } from '#/ui/controls/text';
import { openScreen } from '#/ui/navigation';
import { SearchedPeople } from '#/ui/searchedList';
import { useSheet } from '#/ui/sheet';
import { mayRemovePeople } from '../rules';
import { AddPeople } from './addPeople';
import { AgentRow, AgentsHead } from './agents';
import { PersonRow } from './personRow';
import { RoomCard } from './roomCard';
import { useAgentsThere, useConversationMembers } from './takingPart';

interface MembersProps {
  conversation: ConversationRecord;
  onBring?: () => void;
}

/**
 * The kind 'people' is the heading between the two groups and has no member. For the others, first
 * and last mark the ends of their group.
 */
type Entry = { key: string } & (
  | { kind: 'agent' | 'person'; member: Member; first: boolean; last: boolean }
  | { kind: 'people' }
);

/** From so many people on, they can be searched. */
const MANY = 20;

/** Who takes part in a conversation. All are drawn as they scroll in: a room may hold everybody. */
export function Members({ conversation, onBring }: MembersProps) {
  const agents = useAgentsThere(conversation);
  // Only humans are kept, since agents have a list of their own. This very array also serves as a
  // sign in draw: getting it back means that no search is on. A copy with the same people would
  // pass for a search result and lose the header, the agents and the footer.
  const people = useConversationMembers(conversation).filter(({ kind }) => kind === 'human');
  const room = conversation.kind === 'room';
  // False in every direct message, so people get no "Remove" there and the room's rule isn't
  // asked.
  const mayRemove = useWorkspaceValue(({ me }) => room && mayRemovePeople(conversation, me));
  const [adding, setAdding] = useState(false);
  // Comes after the hooks, so their number stays the same whether the picker or the list is shown.
  if (adding) return <AddPeople room={conversation} onDone={() => setAdding(false)} />;

  const drawEntry = (entry: Entry) => {
    if (entry.kind === 'people') {
      return (
        <View>
          {room && !conversation.private && (
            <Hint>
              Agents aren't added to public rooms: mention any agent shared with you and it works here.
            </Hint>
          )}
          <Label>People</Label>
        </View>
      );
    }
    return (
      <GroupedRow first={entry.first} last={entry.last}>
        {entry.kind === 'agent' ? (
          <AgentRow agent={entry.member} conversation={conversation} />
        ) : (
          <PersonRow person={entry.member} conversation={conversation} removable={mayRemove} />
        )}
      </GroupedRow>
    );
  };

  // The heading is an entry like the rest because it scrolls between the groups, where the list's
  // own header can't stand.
  const everybody: Entry[] = [
    ...group('agent', agents),
    { kind: 'people', key: 'people' },
    ...group('person', people),
  ];
  // While the person searches, the list shows only the people found.
  const draw = (found: readonly Member[]) => (
    <LongList
      data={found === people ? everybody : group('person', found)}
      extraData={conversation}
      keyExtractor={({ key }) => key}
      getItemType={({ kind }) => kind}
      estimatedItemSize={61}
      renderItem={({ item }) => drawEntry(item)}
      ListHeaderComponent={
        found === people ? (
          <View>
            {room && <RoomCard room={conversation} />}
            <AgentsHead conversation={conversation} any={agents.length > 0} onBring={onBring} />
          </View>
        ) : null
      }
      ListFooterComponent={
        room && found === people ? (
          <View>
            {!mayRemove && (
              <Hint>The room's creator or a workspace owner can remove people. Anyone can leave.</Hint>
            )}
            <Inviting name={conversation.name ?? ''} onAdd={() => setAdding(true)} />
          </View>
        ) : null
      }
      showsVerticalScrollIndicator={false}
      style={{ flex: 1 }}
      contentContainerStyle={{ paddingBottom: 12 }}
    />
  );
  // Only people count here: 19 people and 5 agents get no search, 20 people alone do.
  if (people.length < MANY) return draw(people);
  return <SearchedPeople people={people}>{draw}</SearchedPeople>;
}

/**
 * Of three members, the one at 0 is first and the one at 2 is last; a single member is both. An
 * empty group adds no entries.
 */
function group(kind: 'agent' | 'person', members: readonly Member[]): Entry[] {
  const last = members.length - 1;
  return members.map((member, at) => ({ kind, key: member.id, member, first: at === 0, last: at === last }));
}

/**
 * Adding people stays within the sheet and just swaps its content. Inviting leads to another
 * screen, so the sheet closes first.
 */
function Inviting({ name, onAdd }: { name: string; onAdd: () => void }) {
  const { close } = useSheet();
  return (
    <View style={{ gap: 8, marginTop: 16 }}>
      <Button full variant="secondary" icon="user-plus" onPress={onAdd}>
        Add people to #{name}
      </Button>
      <Button
        full
        variant="ghost"
        icon="ticket"
        onPress={() => close(() => openScreen('/invite'))}
        style={{ paddingHorizontal: 0 }}
      >
        Invite someone new to the workspace
      </Button>
    </View>
  );
}
