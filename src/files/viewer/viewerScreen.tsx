/*
 * Shows the opened files as pages, with a head that names the current one and a foot to pass it on
 * or delete it. `useOpenFiles` holds the list and the current place; turning a page, renewing a
 * broken picture and taking out a deleted file all go through it. The screen itself keeps only
 * which picture is held and which file is being shared into a conversation. A zoomed picture
 * reports up through its page, and the pager then stays where it is.
 */
import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { formatBytes } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { hushSounds } from '#/platform/soundTurns';
import { useBusy } from '#/ui/busy';
import { Button, IconButton } from '#/ui/controls/button';
import { Spinner } from '#/ui/controls/marks';
import { goBack } from '#/ui/navigation';
import { useSecondTap } from '#/ui/secondTap';
import { createStyles, DarkColours } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, palette, type } from '#/ui/tokens';
import { shareOut } from '../shareOut';
import type { ViewedFile } from '../viewerHandoff';
import { FilePage } from './filePage';
import { useOpenFiles } from './openFiles';
import { Pager } from './pager';
import { ShareInSheet } from './shareInSheet';

/** Files full screen, one a page. */
export function FileViewerScreen() {
  const styles = useStyles();
  const toast = useToast();
  // Asked once a deletion is through, as another screen may lie on top by then.
  const navigation = useNavigation();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const { files, at, turnTo, renew, takeOut } = useOpenFiles();
  /** The picture that the fingers hold: then the pages stay. */
  const [held, setHeld] = useState<string>();
  // Holds the file itself and not its place, so the sheet keeps its file whatever becomes of the
  // pages behind it.
  const [toShareIn, setToShareIn] = useState<ViewedFile>();
  // Sharing and deleting are tracked apart: the one puts a spinner in the head, the other marks
  // the delete button as busy.
  const sharing = useBusy();
  const deleting = useBusy();

  // Undefined when no files are left, which is caught below, after all hooks have run.
  const file = files[at];
  const share = (file: ViewedFile) => sharing.run(() => shareOut(file), "Couldn't share it.");

  const remove = ({ id, name }: ViewedFile) =>
    deleting.run(async () => {
      // The server comes first: if this fails, the steps below are skipped and the file stays
      // among the pages.
      await api.deleteFile(id);
      toast.show(`Deleted ${name}`);
      // With its only file gone the viewer closes, but only while it is in front. Otherwise going
      // back would close the screen that has come over it, so the file is just taken out of the
      // list.
      if (files.length === 1 && navigation.isFocused()) return goBack();
      takeOut(id);
    }, "Couldn't delete it.");

  if (!file) {
    return (
      <DarkColours>
        <NothingToShow />
      </DarkColours>
    );
  }
  // Places count from 0 and are shown from 1: `at` 1 among 5 files reads "2 of 5", and a single
  // file shows no place. Only the current file's own id can hold the pages, so an id left over
  // from another page doesn't. A broken picture never holds them, or the person couldn't swipe
  // away from it.
  return (
    <View style={styles.screen}>
      <DarkColours>
        <Head file={file} place={files.length > 1 ? `${at + 1} of ${files.length}` : undefined}>
          {sharing.busy ? (
            <View style={styles.sharing}>
              <Spinner size={18} color="#FFFFFF" />
            </View>
          ) : (
            <IconButton dark icon="share" label="Share to another app" onPress={() => share(file)} />
          )}
        </Head>
      </DarkColours>
      <Pager
        items={files}
        at={at}
        onTurn={turnTo}
        held={held === file.id && file.picture !== 'broken'}
        draw={(shown, index) => (
          <FilePage
            file={shown}
            active={index === at}
            renewed={shown.picture === 'renewed'}
            broken={shown.picture === 'broken'}
            onBroken={() => renew(shown)}
            onHold={(holds) => setHeld(holds ? shown.id : undefined)}
            onShare={() => share(shown)}
          />
        )}
      />
      <DarkColours>
        <Foot>
          <Button
            variant="secondary"
            icon="forward"
            disabled={file.canShare === false}
            onPress={() => {
              // What plays would go on behind the sheet.
              hushSounds();
              // This mounts the sheet, and its `onClose` sets undefined again to take it away.
              setToShareIn(file);
            }}
          >
            Share in…
          </Button>
          {file.canDelete && (
            // With a key for each file, a first tap on the button doesn't count for the next one.
            <DeleteButton key={file.id} busy={deleting.busy} onDelete={() => remove(file)} />
          )}
        </Foot>
      </DarkColours>
      {toShareIn && <ShareInSheet file={toShareIn} onClose={() => setToShareIn(undefined)} />}
    </View>
  );
}

/**
 * Has its own way out, as the head with its close button isn't drawn without a file.
 */
function NothingToShow() {
  const styles = useStyles();
  return (
    <View style={[styles.screen, styles.nothing]}>
      <Text style={styles.size}>Nothing to show.</Text>
      <Button variant="secondary" onPress={goBack} style={styles.centred}>
        Close
      </Button>
    </View>
  );
}

interface HeadProps {
  file: ViewedFile;
  /** "2 of 5", when there are others. */
  place: string | undefined;
  /**
   * What stands at the right end: the share button, or a spinner in its place.
   */
  children: React.ReactNode;
}

function Head({ file, place, children }: HeadProps) {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  return (
    <View style={[styles.head, { paddingTop: insets.top + 4 }]}>
      <IconButton dark icon="x" label="Close" onPress={goBack} />
      <View style={styles.words}>
        <Text numberOfLines={1} ellipsizeMode="middle" style={styles.name}>
          {file.name}
        </Text>
        <Text style={styles.size}>{[formatBytes(file.size), place].filter(Boolean).join(' · ')}</Text>
      </View>
      {children}
    </View>
  );
}

function Foot({ children }: { children: React.ReactNode }) {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  // At least 12 below the buttons: an inset of 0 gives 12, one of 34 gives 34.
  return <View style={[styles.foot, { paddingBottom: Math.max(12, insets.bottom) }]}>{children}</View>;
}

/**
 * The first tap only arms the button and changes its words; the second one deletes. The armed
 * state lives in here, which is why a new key clears it.
 */
function DeleteButton({ busy, onDelete }: { busy: boolean; onDelete: () => void }) {
  const { armed, press } = useSecondTap(onDelete);
  return (
    <Button variant="danger" icon="trash-2" busy={busy} onPress={press}>
      {armed ? 'Tap again' : 'Delete'}
    </Button>
  );
}

/**
 * The background is a fixed dark colour, while the words take theirs from the theme. They can be
 * read in a light theme only because the parts that hold them are drawn inside `DarkColours`.
 */
const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: palette.ink950 },
  nothing: { alignItems: 'center', justifyContent: 'center', gap: 16 },
  centred: { alignSelf: 'center' },
  head: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingHorizontal: 8, paddingBottom: 8 },
  sharing: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  words: { flex: 1 },
  name: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  size: { ...type.meta, color: c.textFaint },
  foot: { flexDirection: 'row', gap: 10, paddingTop: 10, paddingHorizontal: 16 },
}));
