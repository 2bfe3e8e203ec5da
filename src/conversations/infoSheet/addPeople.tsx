/*
 * Lets someone tick people of the workspace and adds them to a room in one request. The candidates
 * are the workspace's people without the room's members. The search narrows what is listed, while
 * the ticks are kept as ids outside it, so they outlast a change of the search. Back and a
 * finished request both end in onDone.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import { plural } from '#/core/text/format';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { toggled } from '#/ui/controls/choice';
import { Action } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import { PersonFace } from '#/ui/faces';
import { GroupedList } from '#/ui/groupedList';
import { SearchedPeople } from '#/ui/searchedList';
import { useToast } from '#/ui/toast';

/** Picks people of the workspace who aren't in the room yet. */
export function AddPeople({ room, onDone }: { room: ConversationRecord; onDone: () => void }) {
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const workspaceName = useWorkspaceValue(({ state }) => state.workspace.name);
  // A set, so that the filter doesn't walk through the whole member list for each person.
  const inside = new Set(room.memberIds);
  const people = useWorkspaceValue((workspace) => workspace.people).filter(({ id }) => !inside.has(id));
  const [picked, setPicked] = useState<string[]>([]);
  const { busy, run } = useBusy();
  const count = plural(picked.length, 'person', 'people');

  // The ids and the count are those of the render in which the button was pressed, so the toast
  // names what was sent. If the awaited call rejects, neither the toast nor onDone is reached, and
  // the picker stays open with its ticks.
  const add = async () => {
    const { api, upsertConversation } = workspaceNow();
    await upsertConversation(api.addRoomMembers(room.id, picked));
    toast.show(`Added ${count}`);
    onDone();
  };

  // The list gets the picks as extraData because a tick leaves the found people unchanged, and the
  // rows would have no other reason to redraw. The hint tests all candidates, not those found, so
  // a search without a match doesn't claim that everyone is here.
  return (
    <View style={{ flex: 1 }}>
      <SearchedPeople people={people}>
        {(found) => (
          <GroupedList
            data={found}
            extraData={picked}
            keyExtractor={({ id }) => id}
            estimatedItemSize={59}
            renderRow={(person) => (
              <Action
                minHeight={58}
                lead={<PersonFace member={person} size={34} />}
                label={person.displayName}
                sub={`@${person.handle}`}
                checked={picked.includes(person.id)}
                onPress={() => setPicked((now) => toggled(now, person.id))}
              />
            )}
            ListEmptyComponent={
              people.length === 0 ? <Hint>Everyone in {workspaceName} is already here.</Hint> : undefined
            }
            showsVerticalScrollIndicator={false}
            style={{ flex: 1 }}
          />
        )}
      </SearchedPeople>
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
