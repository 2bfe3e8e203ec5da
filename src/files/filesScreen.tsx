/*
 * Shows a searchable, filtered list of files, for one conversation when the route names a room and
 * for the whole workspace otherwise. Search text and filters are held here and go into
 * `useFileList`, which answers with the items, counts, paging and the question that the present
 * answer belongs to. Headings, empty text and scroll position follow that answered question, while
 * the controls follow what the person has just chosen. Pressing a row opens a sheet, whose changes
 * and deletions are written back into the same list.
 */
import type { LegendListRef } from '@legendapp/list/react-native';
import { useLocalSearchParams } from 'expo-router';
import { useRef, useState } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useMarkShown } from '#/activity/lists/markShown';
import { conversationName, findConversation } from '#/conversations/lookup';
import { useOnChange } from '#/core/onChange';
import type { WorkspaceFile } from '#/core/records/files';
import { safeEncodedId } from '#/core/server/ids';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Note } from '#/ui/controls/card';
import { SearchInput } from '#/ui/controls/input';
import { SectionHead } from '#/ui/controls/lists';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { usePull } from '#/ui/pull';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { fileEntries } from './list/entries';
import { useFileList } from './list/fileList';
import { FileRow } from './list/fileRow';
import { FilterRows } from './list/filterRows';
import type { Filters } from './list/filters';
import { FileSheet } from './sheet/fileSheet';

/** What was shared in the person's conversations and in public rooms, or in one of them. */
export function FilesScreen() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  // Null when no room applies. The filter rows are then told that they aren't in one place, and
  // the subtitle names the workspace.
  const roomId = safeEncodedId(useLocalSearchParams<{ room?: string }>().room);
  // Without a name for the place, the title is plain "Files".
  const place = useWorkspaceValue((workspace) =>
    conversationName(workspace, findConversation(workspace, roomId ?? '')),
  );
  const workspaceName = useWorkspaceValue(({ state }) => state.workspace.name);

  const [search, setSearch] = useState('');
  // What the person has chosen, which can be ahead of the list on the screen. Use `value.asked`
  // for anything that has to agree with the rows being shown.
  const [filters, setFilters] = useState<Filters>({ scope: 'all', category: null, sort: 'newest' });
  const list = useFileList(roomId, search, filters);
  // These decide what an empty list says. With items that are `current` it tells that nothing was
  // found; before that it shows a spinner; after a failure it stays blank, because the error line
  // above has already spoken.
  const { items, value, total, error } = list;
  useMarkShown(value && 'shown');
  const today = useToday();
  // Day headings make sense only when the files run by date, so any other order passes null
  // instead of today. The order is read from the answered question: after a switch away from
  // "newest", the old rows keep their headings until the new answer replaces them.
  const entries = fileEntries(items ?? [], value?.asked.sort === 'newest' ? today : null);
  // Holds the whole file and not just its id, so that the sheet can stay open when the list no
  // longer contains the file. While the list does contain it, the list's own record is the one
  // shown.
  const [pressed, setPressed] = useState<WorkspaceFile>();
  // The file as it is by now.
  const opened = pressed && (items?.find(({ id }) => id === pressed.id) ?? pressed);
  // Pulling down asks for the same list again. The question stays the same, so this alone doesn't
  // trigger the jump to the top below.
  const refreshControl = usePull(list.reload);

  // Used only to jump back to the top. The question is compared as JSON text, so a new object with
  // the same search, filters and order doesn't count as another list, and loading more of it
  // leaves the person where they were.
  const scroll = useRef<LegendListRef>(null);
  // Another list begins at its top.
  useOnChange(value && JSON.stringify(value.asked), () => {
    scroll.current?.scrollToOffset({ offset: 0, animated: false });
  });

  return (
    <View style={styles.screen}>
      <NavBar
        onBack={goBack}
        title={place ? `Files in ${place}` : 'Files'}
        sub={total !== undefined && `${total} you can open${roomId ? '' : ` in ${workspaceName}`}`}
      />
      <View style={styles.search}>
        <SearchInput
          value={search}
          onChangeText={setSearch}
          placeholder="Search files"
          aria-label="Search files"
          autoCorrect={false}
        />
      </View>
      <FilterRows
        filters={filters}
        inPlace={roomId !== null}
        counts={list.categories}
        onChange={setFilters}
      />
      {error !== undefined && <ErrorLine style={styles.error}>{error}</ErrorLine>}
      <LongList
        ref={scroll}
        recycleItems
        data={entries}
        keyExtractor={({ key }) => key}
        getItemType={({ kind }) => kind}
        estimatedItemSize={64}
        renderItem={({ item }) =>
          item.kind === 'day' ? (
            <SectionHead title={item.label} />
          ) : (
            <FileRow file={item.file} onPress={() => setPressed(item.file)} />
          )
        }
        // What fails is asked for again with the next approach to the end.
        onEndReached={() => list.more?.().catch(() => {})}
        onEndReachedThreshold={0.4}
        ListHeaderComponent={filters.scope === 'private' ? <PrivateNote /> : undefined}
        ListEmptyComponent={
          items && list.current ? (
            <Text style={styles.nothing}>
              {value?.asked.search ? `No files match “${value.asked.search}”.` : 'No files here yet.'}
            </Text>
          ) : error === undefined ? (
            <View style={styles.waiting}>
              <Spinner size={20} />
            </View>
          ) : undefined
        }
        ListFooterComponent={
          !roomId && filters.scope !== 'mine' && entries.length > 0 ? <HiddenNote /> : undefined
        }
        refreshControl={refreshControl}
        showsVerticalScrollIndicator={false}
        keyboardDismissMode="on-drag"
        style={styles.list}
        contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
      />
      {opened && (
        <FileSheet
          file={opened}
          files={items ?? []}
          gone={list.removed.has(opened.id)}
          onClose={() => setPressed(undefined)}
          onChanged={(file) => {
            // Both copies need the change: the list for its row, and `pressed` for the sheet when
            // the row is gone. Deleting differs, as it only marks the file as removed: `gone` then
            // tells the sheet, which stays mounted until `onClose` clears `pressed`.
            list.update(file);
            // The list may have lost it to another search, while its sheet is open.
            setPressed(file);
          }}
          onDeleted={() => list.remove(opened.id)}
        />
      )}
    </View>
  );
}

/**
 * Heads the list as soon as the private scope is chosen, even before its files have arrived,
 * because it depends on the filters and not on the answer.
 */
function PrivateNote() {
  return (
    <Note icon="shield-check" style={{ marginHorizontal: 16 }}>
      Files from direct messages and agent chats. Only the people in that conversation can open them, and
      workspace owners can't either.
    </Note>
  );
}

/**
 * Ends the list outside a single room, and only when there are rows above it. The scope "mine"
 * leaves it out, since files of other people aren't expected there.
 */
function HiddenNote() {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.hidden}>
      <Icon name="eye-off" size={15} color={c.textFaint} />
      <Text style={styles.hiddenText}>
        Files in conversations you're not part of stay hidden, even from owners.
      </Text>
    </View>
  );
}

/**
 * `waiting` and `nothing` have the same vertical padding, so the spinner and the text that
 * replaces it begin at the same height.
 */
const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  search: { paddingTop: 12, paddingBottom: 10, paddingHorizontal: 16 },
  error: { marginTop: 0, marginBottom: 10, marginHorizontal: 18 },
  list: { flex: 1 },
  waiting: { alignItems: 'center', paddingVertical: 48 },
  nothing: {
    ...type.body,
    paddingVertical: 48,
    paddingHorizontal: 32,
    textAlign: 'center',
    color: c.textMuted,
  },
  hidden: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingVertical: 20,
    paddingHorizontal: 24,
  },
  hiddenText: { ...type.small, flexShrink: 1, color: c.textFaint },
}));
