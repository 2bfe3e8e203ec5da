import { useState } from 'react';
import { View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import { plural } from '#/core/text/format';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { toggled } from '#/ui/controls/choice';
import { Action, GroupedRow } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import { PersonFace } from '#/ui/faces';
import { useToast } from '#/ui/toast';

/** Picks people of the workspace who aren't in the room yet. */
export function AddPeople({ room, onDone }: { room: ConversationRecord; onDone: () => void }) {
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const workspaceName = useWorkspaceValue(({ state }) => state.workspace.name);
  const inside = new Set(room.memberIds);
  const people = useWorkspaceValue((workspace) => workspace.people).filter(({ id }) => !inside.has(id));
  const [picked, setPicked] = useState<string[]>([]);
  const { busy, run } = useBusy();
  const count = plural(picked.length, 'person', 'people');

  const add = async () => {
    const { api, upsertConversation } = workspaceNow();
    await upsertConversation(api.addRoomMembers(room.id, picked));
    toast.show(`Added ${count}`);
    onDone();
  };

  return (
    <View style={{ flex: 1 }}>
      <LongList
        data={people}
        extraData={picked}
        keyExtractor={({ id }) => id}
        estimatedItemSize={59}
        renderItem={({ item: person, index }) => (
          <GroupedRow first={index === 0} last={index === people.length - 1}>
            <Action
              minHeight={58}
              lead={<PersonFace member={person} size={34} />}
              label={person.displayName}
              sub={`@${person.handle}`}
              checked={picked.includes(person.id)}
              onPress={() => setPicked(toggled(picked, person.id))}
            />
          </GroupedRow>
        )}
        ListEmptyComponent={<Hint>Everyone in {workspaceName} is already here.</Hint>}
        showsVerticalScrollIndicator={false}
        style={{ flex: 1 }}
      />
      <View style={{ flexDirection: 'row', gap: 8, marginTop: 12 }}>
        <Button variant="ghost" onPress={onDone}>
          Back
        </Button>
        <Button busy={busy} disabled={picked.length === 0} onPress={() => run(add)} style={{ flex: 1 }}>
          {picked.length === 0 ? 'Pick people to add' : `Add ${count}`}
        </Button>
      </View>
      <Hint>They'll see the room's history.</Hint>
    </View>
  );
}
