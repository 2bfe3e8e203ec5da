/*
 * Lists archived rooms and group conversations under their titles and carries out what the person
 * decides about them. Restoring works alike for both kinds, but deletion splits: a room goes
 * through its own sheet, a group through an alert. Each successful path ends in the same remove,
 * which takes the entry out at once without loading the lists again.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ConversationRecord } from '#/core/records/conversations';
import { useWorkspaceNow } from '#/core/workspace/context';
import { markLeaving } from '#/core/workspace/leaving';
import { askAlert } from '#/platform/alert';
import { LongList } from '#/platform/longList';
import { useBusyRows } from '#/ui/busyRows';
import { SectionHead } from '#/ui/controls/lists';
import { ErrorLine } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { usePull } from '#/ui/pull';
import { Nothing, NotLoaded } from '#/ui/standIns';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { ArchivedRow } from './archived/archivedRow';
import { useArchived } from './archived/useArchived';
import { DeleteRoomSheet } from './deleteRoomSheet';

/** The archived rooms and group conversations, to read, restore or delete. */
export function ArchivedScreen() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  // The lists are empty arrays while nothing has loaded, so emptiness alone proves nothing. The
  // "Nothing archived" text therefore also needs waiting to be false and errors to be empty.
  const { rooms, groups, waiting, errors, reload, remove } = useArchived();
  const refreshControl = usePull(reload);
  const { busy, restore, askToDelete } = useDecisions(remove);
  // Holds the whole record, not a flag, because the sheet needs the room and the removal needs its
  // id. Only rooms are put here.
  const [deleting, setDeleting] = useState<ConversationRecord>();
  // Titles and records share one flat array, told apart by typeof. Two rooms and no groups give
  // 'Rooms' and the two records, three entries in all.
  const entries = [...section('Rooms', rooms), ...section('Group conversations', groups)];

  return (
    <View style={styles.screen}>
      <NavBar title="Archived" sub="Read-only until restored" onBack={goBack} />
      {errors.map((error) => (
        <ErrorLine key={error} style={styles.error}>
          {error}
        </ErrorLine>
      ))}
      <LongList
        data={entries}
        extraData={busy}
        keyExtractor={(entry) => (typeof entry === 'string' ? entry : entry.id)}
        getItemType={(entry) => (typeof entry === 'string' ? 'title' : 'conversation')}
        estimatedItemSize={106}
        renderItem={({ item }) =>
          typeof item === 'string' ? (
            <SectionHead title={item} style={styles.head} />
          ) : (
            <ArchivedRow
              conversation={item}
              busy={busy.has(item.id)}
              anyBusy={busy.size > 0}
              onRestore={() => restore(item)}
              onDelete={() => (item.kind === 'room' ? setDeleting(item) : askToDelete(item))}
            />
          )
        }
        ListEmptyComponent={
          waiting || errors.length > 0 ? undefined : (
            <Nothing
              icon="archive"
              text="Nothing archived. Whoever made a room can archive it from its settings; whoever started a group conversation, from its details."
            />
          )
        }
        ListFooterComponent={waiting ? <NotLoaded error={undefined} /> : undefined}
        refreshControl={refreshControl}
        style={styles.list}
        contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
      />
      {deleting && (
        <DeleteRoomSheet
          room={deleting}
          onClose={() => setDeleting(undefined)}
          onDeleted={() => remove(deleting.id)}
        />
      )}
    </View>
  );
}

/**
 * Without conversations the title goes too, so no heading stands over nothing, and two empty
 * sections leave the array empty, which brings up the list's empty state.
 */
function section(title: string, conversations: ConversationRecord[]): (string | ConversationRecord)[] {
  return conversations.length > 0 ? [title, ...conversations] : [];
}

/** What is restored or deleted leaves the list. */
function useDecisions(remove: (id: string) => void) {
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const { busy, run } = useBusyRows();

  // The entry leaves the list only after the server has agreed; if the request fails, it stays and
  // can be tried again. Work is tracked under the conversation's id, the same id the screen looks
  // up to mark the row busy.
  const restore = (conversation: ConversationRecord) =>
    run(conversation.id, async () => {
      const { id, kind } = conversation;
      // Read when the person taps, not when the screen was drawn, so the call goes through the
      // workspace as it is at that moment.
      const { api, upsertConversation, conversationTitle } = workspaceNow();
      await upsertConversation(kind === 'room' ? api.restoreRoom(id) : api.restoreDm(id));
      toast.show(`Restored ${conversationTitle(conversation)}`);
      remove(id);
    });

  const deleteGroup = ({ id }: ConversationRecord) =>
    run(id, async () => {
      // markLeaving receives the pending request together with the id, so it knows of the deletion
      // before the server has answered. Awaiting it keeps the toast and the removal from running
      // after a failure.
      await markLeaving(id, workspaceNow().api.deleteDm(id), 'deleted');
      toast.show('Deleted for everyone.');
      remove(id);
    });

  // Only groups come here, which is why deleteGroup can call deleteDm without looking at the kind.
  const askToDelete = (group: ConversationRecord) =>
    askAlert({
      title: `Delete ${workspaceNow().conversationTitle(group)}?`,
      message: "It's removed for everyone in it, with its files. This can't be undone.",
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Delete for everyone', style: 'destructive', onPress: () => deleteGroup(group) },
      ],
    });

  return { busy, restore, askToDelete };
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  error: { marginTop: 12, marginHorizontal: 18 },
  list: { flex: 1 },
  head: { paddingTop: 18 },
}));
