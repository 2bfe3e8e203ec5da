/*
 * Lets a person publish a thread as they have just read it. The sheet shows a fixed preview,
 * collects the files, the lifetime and, for a private place, a confirmation, then `make` fetches
 * the thread again and compares it with the preview through `wordsOf`. Only if the words match is
 * a link asked for; otherwise the new text is shown and the person has to press again. Once a link
 * is made, it takes the place of the form. The thread's existing links are loaded beside the
 * preview and reloaded after each attempt or when a workspace event says they changed.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { PublicLink, ThreadSharePreview } from '#/core/records/files';
import { useNow } from '#/core/today';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { createFormOnce, isSameTime } from '#/core/workspace/once';
import { CopyLink } from '#/files/links/address';
import { Lifetime, PrivateWarning } from '#/files/links/terms';
import { daysFromNow, expiryLine } from '#/files/publicLinks';
import { useFileShareApi } from '#/files/shareApi';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { toggled } from '#/ui/controls/choice';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine, Label } from '#/ui/controls/text';
import { Sheet, useSheet } from '#/ui/sheet';
import { Steady } from '#/ui/steady';
import { useStillOpen } from '#/ui/stillOpen';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { findConversation, placeLabel } from '../lookup';
import { ThreadLinks } from './threadLinks';
import { IncludedFiles, ThreadSnapshot } from './threadSnapshot';

interface ThreadShareSheetProps {
  rootId: string;
  roomId: string;
  onClose: () => void;
}

/** Makes a link with which anyone can read a thread as it is now, and lists the thread's links that work. */
export function ThreadShareSheet({ rootId, roomId, onClose }: ThreadShareSheetProps) {
  const api = useFileShareApi();
  // Without the capability no thread id is passed for the preview, and the sheet shows just a
  // note. The hooks below still run, as that return comes after all of them.
  const allowed = useWorkspaceValue(({ capabilities }) => Boolean(capabilities.publicLinks));
  // Loaded only once: what becomes public is what the person has read here.
  const {
    value: preview,
    error,
    show,
  } = useLoaded(allowed ? rootId : null, api.threadPreview, { fixed: true });
  const links = useLinks(rootId);
  // Created on the first render and kept while the sheet is mounted, so repeated presses all go
  // through the same one.
  const [once] = useState(createFormOnce);
  // Nothing is ticked at first: files become public only by choice.
  const [fileIds, setFileIds] = useState<string[]>([]);
  const [days, setDays] = useState<number>(7);
  const [confirmed, setConfirmed] = useState(false);
  const [made, setMade] = useState<PublicLink>();
  const [refusal, setRefusal] = useState<string>();
  const { busy, run } = useBusy(setRefusal);
  const stillOpen = useStillOpen();
  // A refusal from the last attempt comes first. A loading error counts only while there is no
  // preview to show.
  const problem = refusal ?? (preview ? undefined : error);

  // Order matters here: fetch, check that the sheet is still open, compare, then create. Say five
  // messages were read and there are seven now: the first five are compared, and `lastMessageId`
  // still names the fifth. If the third was deleted meanwhile, the first five now include a newer
  // reply, the words differ and no link is made.
  const make = async () => {
    if (!preview) return;
    const now = await api.threadPreview(rootId);
    // If the person has closed the sheet meanwhile, they would never hear that the thread is public.
    if (!stillOpen()) return;
    // Replies that have come since aren't shared.
    const words = wordsOf({ ...now, messages: now.messages.slice(0, preview.messages.length) });
    if (words !== wordsOf(preview)) {
      show(now);
      // Ticks survive for files that are still there: with a and b chosen and only b and c left in
      // the thread, b stays ticked.
      const there = now.messages.flatMap(({ files }) => files.map(({ id }) => id));
      setFileIds((chosen) => chosen.filter((id) => there.includes(id)));
      throw new Error('The thread has changed. Read it again before you share it.');
    }
    // Counted from this press, not from when the sheet was opened.
    const expiresAt = daysFromNow(days).toISOString();
    // `now.private` equals what was read, since `wordsOf` includes it. The confirmation is sent
    // only for a private place, where the button stays disabled until it is given.
    const choice = {
      expiresAt,
      fileIds,
      lastMessageId: preview.lastMessageId,
      ...(now.private && { confirmPrivate: confirmed }),
    };
    const link = once({
      // The server doesn't say what a link shows: one with other files or words must never pass for this one.
      asked: JSON.stringify({ ...choice, words }),
      known: links.list,
      look: async () =>
        (await api.threadLinks(rootId)).filter((other) => isSameTime(other.expiresAt, expiresAt)),
      make: () => api.createThreadLink(rootId, choice),
    });
    // The list is reloaded after a failure too, as the link may exist even though its answer got
    // lost. The reload isn't awaited, and a failure leaves `made` unset, so the form stays.
    setMade(await link.finally(() => void links.reload()));
  };

  if (!allowed) {
    return (
      <ShareFrame onClose={onClose}>
        <Note icon="lock">
          Public links are off in this workspace. A workspace owner can turn them on in Settings › Public
          links on the desktop.
        </Note>
      </ShareFrame>
    );
  }
  if (made) {
    return (
      <ShareFrame onClose={onClose} foot={<DoneButton />}>
        <MadeLink link={made} />
      </ShareFrame>
    );
  }
  return (
    <ShareFrame
      onClose={onClose}
      foot={
        <>
          {/* The reason stands by the button: below a long thread people would miss it, and press again. */}
          {problem && <ErrorLine style={{ marginTop: 0 }}>{problem}</ErrorLine>}
          {/* The button takes no tap just after the thread has changed: nobody has read the new text yet. */}
          <Steady order={preview && wordsOf(preview)}>
            <Button
              size="lg"
              full
              icon="globe"
              busy={busy}
              disabled={!preview || (preview.private && !confirmed)}
              onPress={() => run(make)}
            >
              Make the link
            </Button>
          </Steady>
        </>
      }
    >
      <Intro />
      {!preview && !problem && <Spinner size={18} />}
      {preview && (
        <>
          <ThreadSnapshot
            preview={preview}
            fileIds={fileIds}
            onFile={(id) => setFileIds((chosen) => toggled(chosen, id))}
          />
          <IncludedFiles preview={preview} chosen={fileIds.length} />
        </>
      )}
      <View>
        <Label>How long</Label>
        <Lifetime days={days} onChange={setDays} />
      </View>
      {preview?.private && <PrivatePlace roomId={roomId} confirmed={confirmed} onConfirm={setConfirmed} />}
      <ThreadLinks links={links.list ?? []} onRevoked={links.reload} />
    </ShareFrame>
  );
}

/** All that a link shows to others, to tell whether it still says what was read. */
function wordsOf({ title, private: isPrivate, messages }: ThreadSharePreview): string {
  // Each message becomes one JSON string, so text can't run over from one field into the next and
  // make two different threads look alike.
  const lines = messages.map(({ author, agent, body, poll, files }) =>
    JSON.stringify([author, agent, body, poll, files.map(({ id, name, size }) => [id, name, size])]),
  );
  // Sorted, so the same messages in another order count as unchanged.
  return JSON.stringify([title, isPrivate, ...lines.sort()]);
}

/**
 * Frames all three states of the sheet. As each return has it in the same place, React keeps the
 * sheet mounted when the form gives way to the finished link.
 */
function ShareFrame({
  onClose,
  foot,
  children,
}: {
  onClose: () => void;
  foot?: ReactNode;
  children: ReactNode;
}) {
  return (
    <Sheet title="Share this thread publicly" full onClose={onClose} foot={foot} bodyStyle={layout.body}>
      {children}
    </Sheet>
  );
}

/** The links that there are to a thread. */
function useLinks(rootId: string) {
  // The event carries the thread's root id, so changes to other threads' links cause no reload
  // here.
  const { value: list, reload } = useLoaded(rootId, useFileShareApi().threadLinks);
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        if (event.type === 'links.changed' && event.threadRootId === rootId) reload();
      }),
    [rootId, reload],
  );
  return { list, reload };
}

function Intro() {
  const styles = useStyles();
  return (
    <Text style={styles.text}>
      Anyone with the link can read this thread as it is now, without signing in. People show by name only;
      nothing else about the workspace is shown. Later replies aren't added.
    </Text>
  );
}

interface PrivatePlaceProps {
  roomId: string;
  confirmed: boolean;
  onConfirm: (confirmed: boolean) => void;
}

function PrivatePlace({ roomId, confirmed, onConfirm }: PrivatePlaceProps) {
  // A conversation that can't be found still gets a warning, with "this conversation" in place of
  // its name.
  const place = useWorkspaceValue((workspace) => {
    const conversation = findConversation(workspace, roomId);
    return conversation ? placeLabel(workspace, conversation) : 'this conversation';
  });
  return (
    <PrivateWarning
      text={`This thread is in ${place}, a private place. A public link shows it to anyone who has the address, outside the workspace.`}
      confirmed={confirmed}
      onConfirm={onConfirm}
    />
  );
}

/**
 * A link may come without an address; then only its expiry is shown.
 */
function MadeLink({ link }: { link: PublicLink }) {
  const now = useNow();
  const styles = useStyles();
  return (
    <>
      <Text style={styles.text}>The link is ready: {expiryLine(link.expiresAt, now).toLowerCase()}.</Text>
      {link.url && (
        <>
          <Text selectable style={styles.address}>
            {link.url}
          </Text>
          <CopyLink url={link.url} label="Copy the link" />
        </>
      )}
    </>
  );
}

/**
 * A component of its own, so that `useSheet` is called from within the sheet and not by
 * `ThreadShareSheet`, which renders it.
 */
function DoneButton() {
  const { close } = useSheet();
  return (
    <Button size="lg" full onPress={() => close()}>
      Done
    </Button>
  );
}

const layout = StyleSheet.create({
  body: { gap: 14, paddingHorizontal: 16, paddingTop: 4, paddingBottom: 20 },
});

const useStyles = createStyles((c) => ({
  text: { ...type.body, color: c.textBody },
  address: {
    padding: 12,
    borderRadius: 12,
    fontFamily: fonts.mono,
    fontSize: 13,
    lineHeight: 19,
    color: c.textStrong,
    backgroundColor: c.surfaceSunken,
  },
}));
