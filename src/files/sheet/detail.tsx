/*
 * Draws the main view of a file's sheet: a preview that opens the viewer, and below it the
 * uploader, the audience, the agents and the actions. The file is passed in, while access is
 * worked out here and handed down to the parts that need it. Until access is settled a spinner
 * stands in for everything below the preview. Changes of view and deletion travel back up through
 * the callbacks.
 */
import { Text, View } from 'react-native';
import { useConversationSearch } from '#/conversations/conversationSearch';
import type { WorkspaceFile } from '#/core/records/files';
import { firstName, formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Picture } from '#/platform/image';
import { Avatar } from '#/ui/controls/avatar';
import { Spinner } from '#/ui/controls/marks';
import { Hint, Label } from '#/ui/controls/text';
import { useLoadable } from '#/ui/loadable';
import { Pressable } from '#/ui/pressable';
import { useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { type FileAccess, useFileAccess } from '../access';
import { FileThumb } from '../fileThumb';
import { openViewer } from '../viewerHandoff';
import { AccessBox } from './accessBox';
import { FileActions } from './actions';
import { Beside } from './beside';
import type { FileView } from './fileSheet';

interface FileDetailProps {
  file: WorkspaceFile;
  /**
   * Needed for the viewer only, which gets the whole list along with the file.
   */
  files: readonly WorkspaceFile[];
  onView: (view: FileView) => void;
  onDeleted: () => void;
}

/**
 * Opening swaps the listed entry with this file's id for the file as given and keeps the order:
 * from A, B, C with B open, the viewer gets A, the newer B, C. A file that isn't in the list
 * leaves the list as it was.
 */
export function FileDetail({ file, files, ...about }: FileDetailProps) {
  const styles = useStyles();
  const { close } = useSheet();
  const readers = useFileAccess(file);
  // The phone may lack the room because it's archived: that doesn't make the file private.
  const isNowhere = useConversationSearch(file.roomId);
  // The || is evaluated before the ?, so access counts as settled once the conversation is known
  // or the search says it is nowhere. Before that, showing it could call a shared file private for
  // a moment.
  const access = readers.conversation || isNowhere ? readers : undefined;
  // The list may know an older version of the file.
  const open = () =>
    openViewer(
      files.map((listed) => (listed.id === file.id ? file : listed)),
      file,
    );
  // The preview stands outside the condition, so the file can be opened while access is still
  // unsettled. The opening is handed to close as a callback, not called beside it.
  return (
    <>
      <Preview file={file} onPress={() => close(open)} />
      {access ? (
        <About file={file} access={access} {...about} />
      ) : (
        <View style={styles.waiting}>
          <Spinner size={20} />
        </View>
      )}
    </>
  );
}

/**
 * Access is required here, so nothing below has to deal with its absence.
 */
interface AboutProps extends Omit<FileDetailProps, 'files'> {
  access: FileAccess;
}

/**
 * "None. " is put in front only for a workspace file with an empty list of agents; in other scopes
 * the agents' line stands alone.
 */
function About({ file, access, onView, onDeleted }: AboutProps) {
  return (
    <>
      <Label>Shared by</Label>
      <Uploader file={file} access={access} />
      <Label>Who can open it</Label>
      <AccessBox access={access} />
      <Label>Agents that can read it</Label>
      <Hint style={{ marginTop: 0 }}>
        {access.scope === 'workspace' && access.agents.length === 0 && 'None. '}
        {access.agentsLine}
      </Hint>
      <Beside file={file} onView={onView} />
      <FileActions file={file} access={access} onShare={() => onView('share')} onDeleted={onDeleted} />
    </>
  );
}

function Preview({ file, onPress }: { file: WorkspaceFile; onPress: () => void }) {
  const styles = useStyles();
  // Without a uri the plain tile with the file's thumb is drawn. A picture that fails to load is
  // reported back through onError.
  const { uri, onError } = useLoadable(file.thumbnailUrl);
  return (
    <Pressable
      role="button"
      aria-label={`Open ${file.name}`}
      onPress={onPress}
      style={({ pressed }) => [styles.preview, pressed && styles.pressed]}
    >
      {uri ? (
        <Picture uri={uri} style={styles.picture} onError={onError} />
      ) : (
        <View style={styles.plain}>
          <FileThumb file={file} size={56} />
          <Text style={styles.tap}>Tap to open</Text>
        </View>
      )}
    </Pressable>
  );
}

function Uploader({ file, access }: { file: WorkspaceFile; access: FileAccess }) {
  const styles = useStyles();
  const today = useToday();
  const uploader = useWorkspaceValue(({ member }) => member(file.uploadedBy));
  // This depends on the lookup above and asks for undefined if the uploader is missing or has no
  // agent. The words about an agent appear only if an owner is found; a missing uploader reads
  // "Removed member".
  const owner = useWorkspaceValue(({ member }) => member(uploader?.agent?.ownerMemberId));
  return (
    <View style={styles.uploader}>
      <Avatar
        kind={uploader?.kind}
        name={uploader?.displayName}
        handle={uploader?.handle}
        photo={uploader?.photoUrl}
        size={34}
      />
      <View style={{ flex: 1 }}>
        <Text style={styles.name}>
          {uploader?.displayName ?? 'Removed member'}
          {owner && <Text style={styles.madeBy}> · made by agent for {firstName(owner.displayName)}</Text>}
        </Text>
        <Text style={styles.where}>
          in {access.where} · {formatTime(file.createdAt, today)}
        </Text>
      </View>
    </View>
  );
}

/**
 * The hidden overflow clips the picture to the rounded corners. The agent's words are nested in
 * the name's text, so they inherit its font and size and override only weight and colour.
 */
const useStyles = createStyles((c) => ({
  preview: { borderRadius: 16, overflow: 'hidden', backgroundColor: c.surfaceSunken },
  pressed: { opacity: 0.8 },
  picture: { width: '100%', height: 200 },
  plain: { height: 140, alignItems: 'center', justifyContent: 'center', gap: 10 },
  tap: { ...type.small, color: c.textMuted },
  waiting: { alignItems: 'center', padding: 32 },
  uploader: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  madeBy: { fontWeight: '400', color: c.textMuted },
  where: { ...type.small, color: c.textFaint },
}));
