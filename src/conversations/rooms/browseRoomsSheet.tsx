/*
 * Lists a workspace's public rooms, narrows them by what is typed, and opens a room, joining it
 * first if need be. The rooms are loaded once for the sheet and passed down, so the subtitle's
 * count covers all of them and not just the matches. Entering a room the person is already in only
 * closes the sheet and opens it; otherwise the join has to succeed and be stored first. Opening
 * and creating are both handed to the sheet's `close` instead of being called directly.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { PublicRoom } from '#/core/records/conversations';
import { createFinder } from '#/core/text/finder';
import { plural } from '#/core/text/format';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Button } from '#/ui/controls/button';
import { SearchInput } from '#/ui/controls/input';
import { RoomGlyph, Spinner } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { RowName } from '#/ui/rowName';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { SmallNote } from './smallNote';

interface BrowseRoomsSheetProps {
  onClose: () => void;
  onOpen: (roomId: string) => void;
  onCreate: () => void;
}

export function BrowseRoomsSheet({ onClose, onOpen, onCreate }: BrowseRoomsSheetProps) {
  const { api, workspace } = useWorkspaceValue(({ api, state }) => ({
    api,
    workspace: state.workspace.name,
  }));
  const { value: rooms, error } = useLoaded('rooms', api.browseRooms);
  // `BrowseFoot` and `BrowseList` are components of their own that call `useSheet` from inside the
  // `Sheet` rendered here.
  return (
    <Sheet
      full
      scroll={false}
      title="Browse rooms"
      sub={rooms ? `${plural(rooms.length, 'public room')} in ${workspace}` : ' '}
      onClose={onClose}
      foot={<BrowseFoot onCreate={onCreate} />}
    >
      <BrowseList rooms={rooms} failure={error} onOpen={onOpen} />
    </Sheet>
  );
}

function BrowseFoot({ onCreate }: { onCreate: () => void }) {
  const { close } = useSheet();
  return (
    <>
      <SmallNote icon="lock" text="Private rooms aren't listed. Someone in one has to add you." />
      <Button full variant="secondary" icon="plus" onPress={() => close(onCreate)}>
        Create a room
      </Button>
    </>
  );
}

interface BrowseListProps {
  /** Absent until they are loaded. */
  rooms: PublicRoom[] | undefined;
  /**
   * Why loading failed. It is shown in place of the spinner when there are no rooms to list.
   */
  failure: string | undefined;
  onOpen: (roomId: string) => void;
}

/**
 * Built once, outside the component. A room can be found by its name or by its topic.
 */
const findRooms = createFinder<PublicRoom>(({ name, topic }) => [name, topic]);

function BrowseList({ rooms, failure, onOpen }: BrowseListProps) {
  const toast = useToast();
  const { close } = useSheet();
  const workspaceNow = useWorkspaceNow();
  const [typed, setTyped] = useState('');
  // The id of the room being joined, undefined when there is none. It holds one id, so pressing
  // Join on a second room moves the busy mark there.
  const [joining, setJoining] = useState<string>();

  // Rooms are written with a # elsewhere, so people may type one: " #design" looks for "design".
  // Trimming comes first, because the pattern matches a # only at the very start.
  const filter = typed.trim().replace(/^#/, '');
  const found = findRooms(rooms ?? [], filter);

  // The conversation is stored before the room is opened, so that `onOpen` gets the id of one the
  // workspace already knows. After a success `joining` stays set, which keeps the row busy while
  // the sheet closes. After a failure the sheet stays open, a toast gives the reason and the row
  // can be pressed again.
  const join = async ({ id, name }: PublicRoom) => {
    const { api, upsertConversation } = workspaceNow();
    setJoining(id);
    try {
      await upsertConversation(api.joinRoom(id));
      toast.show(`You joined #${name}`);
      close(() => onOpen(id));
    } catch (error) {
      toast.fail(error);
      // Clears only its own mark. If room A fails after the person has pressed Join on room B,
      // `joining` holds B and B stays busy.
      setJoining((current) => (current === id ? undefined : current));
    }
  };
  // Rooms already joined skip the server and open straight away.
  const enter = (room: PublicRoom) => (room.joined ? close(() => onOpen(room.id)) : join(room));

  // Rows depend on `joining` besides their own room, so the list gets it as `extraData`; without
  // that a row might not be redrawn when its join begins or fails. The empty text gets the typed
  // words only if a filter is left: a lone # filters nothing and so is not reported as a search
  // without matches.
  return (
    <>
      <SearchInput
        value={typed}
        onChangeText={setTyped}
        placeholder="Find a room by name or topic"
        autoCorrect={false}
        autoCapitalize="none"
      />
      <LongList
        data={found}
        extraData={joining}
        keyExtractor={({ id }) => id}
        estimatedItemSize={64}
        recycleItems
        renderItem={({ item }) => <RoomLine room={item} joining={item.id === joining} onEnter={enter} />}
        ListEmptyComponent={<NothingToList rooms={rooms} failure={failure} typed={filter && typed.trim()} />}
        showsVerticalScrollIndicator={false}
        style={{ flex: 1 }}
        contentContainerStyle={{ paddingTop: 6, paddingBottom: 6 }}
      />
    </>
  );
}

/**
 * The failure is checked first, since after a failed load `rooms` can be absent too and the
 * spinner would turn forever. The last line tells a search without matches from a workspace
 * without public rooms, and quotes the words as they were typed, with their #.
 */
function NothingToList({ rooms, failure, typed }: Omit<BrowseListProps, 'onOpen'> & { typed: string }) {
  const styles = useStyles();
  if (failure) return <Hint>{failure}</Hint>;
  if (!rooms) {
    return (
      <View style={styles.loading}>
        <Spinner size={20} />
      </View>
    );
  }
  return <Hint>{typed ? `No public room matches “${typed}”.` : 'No public rooms yet.'}</Hint>;
}

interface RoomLineProps {
  room: PublicRoom;
  joining: boolean;
  onEnter: (room: PublicRoom) => void;
}

/**
 * The words and the button do the same thing, so a tap on either enters the room. The words are
 * disabled during a join, so that a second tap there does not send another request. The row keeps
 * no state of its own, which matters because the list reuses rows for other rooms: what it shows
 * has to come from its props.
 */
function RoomLine({ room, joining, onEnter }: RoomLineProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { name, topic, memberCount, joined } = room;
  const enter = () => onEnter(room);
  return (
    <View style={styles.line}>
      <RoomGlyph size={36} />
      <Pressable role="button" disabled={joining} onPress={enter} style={styles.words}>
        <View style={styles.title}>
          <RowName name={name}>
            {joined && (
              <>
                <Icon name="check" size={13} color={c.successText} />
                <Text style={styles.joined}>Joined</Text>
              </>
            )}
          </RowName>
        </View>
        <Text numberOfLines={1} style={styles.detail}>
          {plural(memberCount, 'member')}
          {topic ? ` · ${topic}` : ''}
        </Text>
      </Pressable>
      {joined ? (
        <Button
          size="sm"
          variant="secondary"
          accessibilityLabel={`Open ${name}`}
          onPress={enter}
          style={styles.button}
        >
          Open
        </Button>
      ) : (
        <Button
          size="sm"
          busy={joining}
          accessibilityLabel={`Join ${name}`}
          onPress={enter}
          style={styles.button}
        >
          Join
        </Button>
      )}
    </View>
  );
}

/**
 * The minimum height of a line equals the list's `estimatedItemSize` of 64, so change both
 * together.
 */
const useStyles = createStyles((c) => ({
  loading: { alignItems: 'center', paddingVertical: 28 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 64 },
  words: { flex: 1, gap: 3, paddingVertical: 10 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  joined: { ...type.meta, color: c.successText },
  detail: { ...type.small, color: c.textMuted },
  button: { alignSelf: 'center' },
}));
