import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Hint, Label } from '#/ui/controls/text';
import { GroupedList } from '#/ui/groupedList';
import { useSheet } from '#/ui/sheet';
import { mayRemovePeople } from '../rules';
import { AddPeople } from './addPeople';
import { Agents } from './agents';
import { PersonRow } from './personRow';
import { RoomCard } from './roomCard';
import { useConversationMembers } from './takingPart';

interface MembersProps {
  conversation: ConversationRecord;
  onBring?: () => void;
}

/** Who takes part in a conversation. The people are drawn as they scroll in: a room may hold everybody. */
export function Members({ conversation, onBring }: MembersProps) {
  const people = useConversationMembers(conversation).filter(({ kind }) => kind === 'human');
  const room = conversation.kind === 'room';
  const mayRemove = useWorkspaceValue(({ me }) => room && mayRemovePeople(conversation, me));
  const [adding, setAdding] = useState(false);
  if (adding) return <AddPeople room={conversation} onDone={() => setAdding(false)} />;

  return (
    <GroupedList
      data={people}
      extraData={conversation}
      keyExtractor={({ id }) => id}
      estimatedItemSize={61}
      renderRow={(person) => <PersonRow person={person} conversation={conversation} removable={mayRemove} />}
      ListHeaderComponent={
        <View>
          {room && <RoomCard room={conversation} />}
          <Agents conversation={conversation} onBring={onBring} />
          <Label>People</Label>
        </View>
      }
      ListFooterComponent={
        room ? (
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
}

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
        onPress={() => close(() => router.push('/invite'))}
        style={{ paddingHorizontal: 0 }}
      >
        Invite someone new to the workspace
      </Button>
    </View>
  );
}
