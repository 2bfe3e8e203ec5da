import { useNavigation } from 'expo-router';
import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { formatBytes } from '#/core/text/format';
import { onConnected } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { goBack } from '#/shell/navigation';
import { useBusy } from '#/ui/busy';
import { Button, IconButton } from '#/ui/controls/button';
import { Spinner } from '#/ui/controls/marks';
import { useSecondTap } from '#/ui/secondTap';
import { createStyles, DarkColours } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, palette, type } from '#/ui/tokens';
import { shareOut } from '../shareOut';
import { type ViewedFile, viewerFiles } from '../viewerHandoff';
import { FilePage } from './filePage';
import { Pager } from './pager';
import { ShareInSheet } from './shareInSheet';

interface OpenFile extends ViewedFile {
  /** What became of a picture that didn't load: it gets one new address. */
  picture?: 'asked' | 'renewed' | 'broken';
}

/** Files full screen, one a page. The list is its own: whoever opened it may go on with theirs. */
export function FileViewerScreen() {
  const styles = useStyles();
  const toast = useToast();
  const navigation = useNavigation();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const [{ files, at }, setOpen] = useState((): { files: readonly OpenFile[]; at: number } => {
    const { files, index } = viewerFiles();
    return { files, at: index };
  });
  /** The picture that the fingers hold: then the pages stay. */
  const [held, setHeld] = useState<string>();
  const [toShareIn, setToShareIn] = useState<ViewedFile>();
  const sharing = useBusy();
  const deleting = useBusy();

  const file = files[at];
  const id = file?.id;
  useEffect(() => {
    if (id) api.viewFile(id).catch(() => {});
  }, [id, api]);

  // Pictures that didn't load for want of a connection.
  useEffect(
    () =>
      onConnected(() =>
        setOpen(({ files, at }) => ({
          files: files.map((file) => (file.picture === 'broken' ? { ...file, picture: undefined } : file)),
          at,
        })),
      ),
    [],
  );

  const change = (id: string, news: Partial<OpenFile>) =>
    setOpen(({ files, at }) => ({
      files: files.map((file) => (file.id === id ? { ...file, ...news } : file)),
      at,
    }));

  const renew = ({ id, picture }: OpenFile) => {
    if (picture === 'asked') return;
    if (picture) return change(id, { picture: 'broken' });
    change(id, { picture: 'asked' });
    api.fileInfo(id).then(
      ({ file: { url, size, version, canDelete, canShare } }) =>
        change(id, { url, size, version, canDelete, canShare, picture: 'renewed' }),
      () => change(id, { picture: 'broken' }),
    );
  };

  const share = (file: ViewedFile) => sharing.run(() => shareOut(file), "Couldn't share it.");

  const remove = ({ id, name }: ViewedFile) =>
    deleting.run(async () => {
      await api.deleteFile(id);
      toast.show(`Deleted ${name}`);
      if (files.length === 1 && navigation.isFocused()) return goBack();
      setOpen(({ files, at }) => {
        const gone = files.findIndex((file) => file.id === id);
        const left = files.filter((file) => file.id !== id);
        // Whoever has turned to another page meanwhile stays there.
        return { files: left, at: Math.max(0, Math.min(gone < at ? at - 1 : at, left.length - 1)) };
      });
    }, "Couldn't delete it.");

  if (!file) {
    return (
      <DarkColours>
        <NothingToShow />
      </DarkColours>
    );
  }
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
        onTurn={(to) => setOpen((open) => ({ ...open, at: to }))}
        held={held === id && file.picture !== 'broken'}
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
            onPress={() => setToShareIn(file)}
          >
            Share in…
          </Button>
          {file.canDelete && (
            // The key lays the button at rest for every other file.
            <DeleteButton key={id} busy={deleting.busy} onDelete={() => remove(file)} />
          )}
        </Foot>
      </DarkColours>
      {toShareIn && <ShareInSheet file={toShareIn} onClose={() => setToShareIn(undefined)} />}
    </View>
  );
}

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
  /** Of the page among the others. */
  place: string | undefined;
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
  return <View style={[styles.foot, { paddingBottom: Math.max(12, insets.bottom) }]}>{children}</View>;
}

function DeleteButton({ busy, onDelete }: { busy: boolean; onDelete: () => void }) {
  const { armed, press } = useSecondTap(onDelete);
  return (
    <Button variant="danger" icon="trash-2" busy={busy} onPress={press}>
      {armed ? 'Tap again' : 'Delete'}
    </Button>
  );
}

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
