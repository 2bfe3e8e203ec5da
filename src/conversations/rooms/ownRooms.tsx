/*
 * Lists the person's rooms with a search field and reports the one that is pressed. What passes
 * through the search and the list are ids, and each row reads its own room from the workspace.
 * Records are looked up for the search only while it runs.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import { createFinder, type Finder } from '#/core/text/finder';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Row } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import { ConversationFace, facesOf } from '#/ui/faces';
import { SearchedList } from '#/ui/searchedList';
import { roomOrder } from '../home/order';
import { roomLabel } from '../rules';

type OnPick = (room: ConversationRecord) => void;

/**
 * Searches in the name and the topic.
 */
const findRooms = createFinder<ConversationRecord>(({ name, topic }) => [name, topic]);

/** The rooms that the person is in, to pick one of. For a sheet as high as the screen. */
export function OwnRooms({ onPick }: { onPick: OnPick }) {
  // React calls `roomOrder` once, as the initial state, and keeps the function it returns. Calling
  // it in the render would make another one each time.
  const [byName] = useState(roomOrder);
  const rooms = useWorkspaceValue(({ state }) => byName(state.conversations));
  const workspaceNow = useWorkspaceNow();
  // Turns ids into records, searches those and returns ids again. An id whose conversation is gone
  // drops out.
  const find: Finder<string> = (ids, typed) => {
    const { conversations } = workspaceNow().state;
    return findRooms(
      [...ids].flatMap((id) => conversations.get(id) ?? []),
      typed,
    ).map(({ id }) => id);
  };
  return (
    <SearchedList items={rooms} find={find} placeholder="Find a room" none="No room matches">
      {(found) => (
        // The rows have margins of their own.
        <View style={{ flex: 1, marginHorizontal: -16 }}>
          <LongList
            data={found}
            keyExtractor={(id) => id}
            estimatedItemSize={56}
            renderItem={({ item, index }) => <OwnRoom id={item} divider={index > 0} onPick={onPick} />}
            ListEmptyComponent={
              rooms.length === 0 ? (
                <Hint style={{ marginHorizontal: 18 }}>You're not in any room yet.</Hint>
              ) : undefined
            }
            showsVerticalScrollIndicator={false}
            style={{ flex: 1 }}
          />
        </View>
      )}
    </SearchedList>
  );
}

function OwnRoom({ id, divider, onPick }: { id: string; divider: boolean; onPick: OnPick }) {
  const faces = useWorkspaceValue(facesOf);
  const room = useWorkspaceValue(({ state }) => state.conversations.get(id));
  // The room may leave the workspace while its id is still in the list. The row is then empty
  // until the list catches up.
  if (!room) return null;
  return (
    <Row
      compact
      divider={divider}
      lead={<ConversationFace workspace={faces} conversation={room} size={28} />}
      name={roomLabel(room)}
      sub={room.topic}
      onPress={() => onPick(room)}
    />
  );
}
