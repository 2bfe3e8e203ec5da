/*
 * Shows the latest files of a conversation and keeps them current while they are on screen. Above
 * them a note says who can see them. The component loads a limited number and listens to the
 * workspace's events, and one that may change the list asks for a reload. The loaded files are
 * drawn as cards that lead to the viewer, with a button to the full list below.
 */
import { useEffect } from 'react';
import { Text, View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { WorkspaceFile } from '#/core/records/files';
import { firstName } from '#/core/text/format';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openViewer } from '#/files/viewerHandoff';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine, Hint } from '#/ui/controls/text';
import { openScreen } from '#/ui/navigation';
import { useSheet } from '#/ui/sheet';
import { SheetScroll } from '#/ui/sheetScroll';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { FileCard } from '../attachments/fileCard';

/**
 * The most files asked for at once. "See all files" leads beyond them.
 */
const MOST = 30;

/** A conversation's newest files. */
export function Files({ conversation }: { conversation: ConversationRecord }) {
  const { id, kind } = conversation;
  const workspaceName = useWorkspaceValue(({ state }) => state.workspace.name);
  const api = useWorkspaceValue((workspace) => workspace.api);
  const { value, error, reloadWithin } = useLoaded(id, (roomId) =>
    api.files({ roomId, limit: MOST, sort: 'newest' }),
  );
  // What the subscription returns goes back to React as the effect's cleanup, so a changed id or a
  // closed tab ends the old listener.
  useEffect(
    () => onWorkspaceEvent((event) => changesFiles(event, id) && reloadWithin(400)),
    [id, reloadWithin],
  );
  // Only a public room is open. Private rooms and direct messages both get the note with the lock.
  const open = kind === 'room' && !conversation.private;
  // The value is tested before the error, so files that are there stay on show even when an error
  // is set. The spinner is left for when there is neither.
  return (
    <SheetScroll style={{ flex: 1 }} contentStyle={{ gap: 12, paddingBottom: 12 }}>
      {open ? (
        <Note icon="users">Files here are for everyone in {workspaceName}, and appear in Files.</Note>
      ) : (
        <Note icon="lock">
          Files here stay in this conversation. They don't show in anyone else's Files or search.
        </Note>
      )}
      {value ? (
        <FileCards files={value.files} roomId={id} />
      ) : error ? (
        <ErrorLine>{error}</ErrorLine>
      ) : (
        <Spinner size={18} />
      )}
    </SheetScroll>
  );
}

/**
 * A removed file counts whichever conversation it was in, as its room isn't looked at. A new
 * message counts only if it is in this one and carries an attachment: plain text reloads nothing.
 */
function changesFiles(event: WorkspaceEvent, roomId: string): boolean {
  if (event.type === 'file.removed') return true;
  if (event.type !== 'message.created' || event.message.roomId !== roomId) return false;
  return Boolean(event.message.attachments?.length);
}

function FileCards({ files, roomId }: { files: WorkspaceFile[]; roomId: string }) {
  const styles = useStyles();
  const displayName = useWorkspaceValue((workspace) => workspace.displayName);
  const { close } = useSheet();
  // Stands below the hooks, because React needs the same ones to run when the first file arrives.
  if (files.length === 0) return <Hint>No files yet. Tap the paperclip to add one.</Hint>;
  // The viewer gets the whole list along with the tapped file. It opens through close, so the
  // sheet is out of its way.
  return (
    <>
      <View style={styles.cards}>
        {files.map((file) => (
          <FileCard
            key={file.id}
            file={file}
            trail={<Text style={styles.from}>{firstName(displayName(file.uploadedBy))}</Text>}
            onPress={() => close(() => openViewer(files, file, { roomId }))}
          />
        ))}
      </View>
      <Button
        full
        variant="secondary"
        icon="folder-open"
        onPress={() => close(() => openScreen(`/files?room=${roomId}`))}
      >
        See all files
      </Button>
    </>
  );
}

const useStyles = createStyles((c) => ({
  cards: { gap: 8 },
  from: { ...type.meta, color: c.textFaint },
}));
