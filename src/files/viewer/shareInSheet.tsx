/*
 * Lets a person pick the conversation that a file goes to. The conversations are read from the
 * workspace once, when the list is first drawn, sorted by when they were last written in, and from
 * then on only narrowed by the typed words. A press closes the sheet and opens the conversation's
 * screen with the file's id in the address. Nothing is sent from here.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { lastWritten } from '#/conversations/home/latest';
import { placeLabel } from '#/conversations/lookup';
import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceFile } from '#/core/records/files';
import { createFinder } from '#/core/text/finder';
import { shorten } from '#/core/text/format';
import { useTypedText } from '#/core/typedText';
import { useWorkspaceNow, useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { SearchInput } from '#/ui/controls/input';
import { Row } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import { ConversationFace, facesOf } from '#/ui/faces';
import { openScreen } from '#/ui/navigation';
import { Sheet, useSheet } from '#/ui/sheet';

/**
 * The id goes into the address and the name under the title, so no more of a file is needed.
 */
type SharedFile = Pick<WorkspaceFile, 'id' | 'name'>;

/** Puts a file into another conversation's composer. */
export function ShareInSheet({ file, onClose }: { file: SharedFile; onClose: () => void }) {
  return (
    <Sheet full scroll={false} title="Share in…" sub={shorten(file.name, 80)} onClose={onClose}>
      <Places fileId={file.id} />
    </Sheet>
  );
}

/**
 * The name is worked out together with the list, so search and row use the same words. As the list
 * stays, a conversation that is renamed meanwhile keeps its old name here.
 */
interface Place {
  conversation: ConversationRecord;
  name: string;
}

/**
 * Only the name is searched, not the topic or kind that stands below it in the row.
 */
const findPlaces = createFinder<Place>(({ name }) => [name]);

/** The conversations to choose from, in a sheet that doesn't scroll. */
export function Places({ fileId }: { fileId: string }) {
  // The next screen is handed to `close` instead of being opened beside it, so the sheet settles
  // when it opens.
  const { close } = useSheet();
  const faces = useWorkspaceValue(facesOf);
  const workspaceNow = useWorkspaceNow();
  // As of now: a list that follows each new message would move away under the finger.
  const [places] = useState(() => placesOf(workspaceNow()));
  const [typed, setTyped] = useState('');
  // The field shows `typed` itself, while the list is narrowed by what this hook makes of it.
  const search = useTypedText(typed);
  return (
    <>
      <SearchInput
        value={typed}
        onChangeText={setTyped}
        placeholder="Find a conversation"
        aria-label="Find a conversation"
        autoCorrect={false}
      />
      <Hint style={{ marginTop: 10 }}>
        It opens with the file attached, so you can add a message before sending.
      </Hint>
      <View style={{ flex: 1, marginHorizontal: -16 }}>
        <LongList
          data={findPlaces(places, search)}
          extraData={faces}
          keyExtractor={({ conversation }) => conversation.id}
          estimatedItemSize={56}
          renderItem={({ item: { conversation, name }, index }) => (
            <Row
              compact
              divider={index > 0}
              lead={<ConversationFace workspace={faces} conversation={conversation} size={28} />}
              name={name}
              sub={kindOf(conversation)}
              onPress={() => close(() => openScreen(`/room/${conversation.id}?share=${fileId}`))}
            />
          )}
          ListEmptyComponent={<Hint>No conversation matches.</Hint>}
          showsVerticalScrollIndicator={false}
          style={{ flex: 1 }}
        />
      </View>
    </>
  );
}

/** The one written in last at the top. */
function placesOf(workspace: WorkspaceContext): Place[] {
  const { conversations, latest } = workspace.state;
  // The time stands beside each place only for the sort, and is dropped after it. Equal times
  // compare as 0 and keep the order of the map: times 5, 9, 5 come out as 9, the first 5, the
  // second 5. `Array.from` makes a new array, so sorting leaves the state as it was.
  return Array.from(conversations.values(), (conversation) => ({
    place: { conversation, name: placeLabel(workspace, conversation) },
    time: lastWritten(conversation, latest),
  }))
    .sort((a, b) => (a.time > b.time ? -1 : Number(a.time < b.time)))
    .map(({ place }) => place);
}

function kindOf({ kind, topic }: ConversationRecord): string | null | undefined {
  if (kind === 'agent') return 'Private chat';
  return kind === 'dm' ? 'Direct message' : topic;
}
