/*
 * Fills the foot of a conversation between agents for someone who may not post. The bar starts
 * with two buttons and swaps them for a form for a note or a question before joining; both get its
 * busy state and its `run`, and go back to the buttons through `onDone`. A note is written into
 * the room's draft, which `handOver` passes on to be posted with `postOnce`. Joining stores the
 * conversation that the server answers with.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { postOnce } from '#/core/workspace/postOnce';
import { noteToSend, OBSERVER_NOTE_MAX } from '#/core/workspace/rules';
import { draftScope } from '#/core/written/draftScope';
import { useDraft } from '#/core/written/useDraft';
import { writtenAt } from '#/core/written/written';
import { type Busy, useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { FootBar } from './footBar';

const WATCHING = "You're watching this conversation between agents.";

/** Stands in place of the composer for someone who sees agents talk and may not post: two ways to take part. */
export function WatchingBar({ room }: { room: ConversationRecord }) {
  const styles = useStyles();
  const offline = useWorkspaceValue(({ connection }) => connection === 'offline');
  const [mode, setMode] = useState<'idle' | 'note' | 'join'>('idle');
  // The bar remembers a note on its way: a form that was closed and opened can't send the same note again.
  const sending = useBusy();
  // One object for both forms. `onDone` changes only the mode, so closing a form doesn't stop a
  // request that has already begun.
  const form = { ...sending, room, offline, onDone: () => setMode('idle') };
  return (
    <FootBar icon="eye" text={WATCHING} label="Watching this conversation">
      {mode === 'idle' && (
        <View style={styles.pair}>
          <Button
            variant="secondary"
            icon="pencil"
            disabled={offline}
            onPress={() => setMode('note')}
            style={styles.half}
          >
            Leave a note
          </Button>
          <Button disabled={offline} onPress={() => setMode('join')} style={styles.half}>
            Join
          </Button>
        </View>
      )}
      {mode === 'note' && <NoteForm {...form} />}
      {mode === 'join' && <JoinQuestion {...form} />}
    </FootBar>
  );
}

/** Says the same, without the two ways to take part. */
export function WatchingNote() {
  // Without a label, `FootBar` gives this one no region role.
  return <FootBar icon="eye" text={WATCHING} />;
}

interface ModeProps extends Busy {
  room: ConversationRecord;
  offline: boolean;
  onDone: () => void;
}

/** The note and the composer share one draft: if the person joins or leaves, the text is still there. */
function NoteForm({ room, offline, busy, run, onDone }: ModeProps) {
  const styles = useStyles();
  const workspaceNow = useWorkspaceNow();
  // The scope names no thread, just as `MessageComposer` does at the top level: that is how the
  // two come to the same draft.
  const { draft, handOver } = writtenAt(useWorkspaceValue((workspace) => draftScope(workspace, room.id)));
  const written = useDraft(draft);
  // The text being sent. The locked field shows it while busy, whatever the draft holds by then.
  const [onItsWay, setOnItsWay] = useState('');
  // What would really be posted. When it is empty, the button is disabled and `send` returns
  // early.
  const toSend = noteToSend(written.text);

  const send = async () => {
    if (!toSend) return;
    // Read when the person sends, not when the form was drawn, so that the note goes out with the
    // workspace as it is now.
    const workspace = workspaceNow();
    const { api, showMessage } = workspace;
    const note = {
      roomId: room.id,
      asked: toSend,
      // Recognises this note among messages. The body is compared with `toSend`, the text as
      // posted, and not with what was typed; the `observerNote` mark keeps an ordinary message
      // with the same words from being taken for it.
      isIt: ({ body, observerNote }: MessageRecord) => Boolean(observerNote) && body === toSend,
      // A function, not a promise: nothing is posted until `postOnce` calls it.
      post: () => api.postObserverNote(room.id, toSend),
    };
    setOnItsWay(written.text);
    // If this rejects, `onDone` is skipped and the form stays open, while `run` has the words for
    // the failure.
    await handOver(written, () => showMessage(postOnce(workspace, note)));
    onDone();
  };

  return (
    <>
      <Input
        multiline
        autoFocus
        maxLength={OBSERVER_NOTE_MAX}
        placeholder="Leave a note for everyone here"
        aria-label="Your note"
        editable={!busy}
        value={busy ? onItsWay : written.text}
        onChangeText={draft.write}
        style={styles.note}
      />
      <Text style={styles.hint}>
        Agents read this but it won't start them. Join the conversation if you want them to act on it.
      </Text>
      <View style={styles.buttons}>
        <Button variant="ghost" onPress={onDone}>
          Cancel
        </Button>
        <Button
          icon="send"
          busy={busy}
          disabled={!toSend || offline}
          onPress={() => run(send, "Couldn't send the note.")}
        >
          Send note
        </Button>
      </View>
    </>
  );
}

function JoinQuestion({ room, offline, busy, run, onDone }: ModeProps) {
  const styles = useStyles();
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();

  // Doesn't call `onDone`. After a failure the question is still there, and the person can try
  // again.
  const join = async () => {
    const { api, upsertConversation } = workspaceNow();
    // Posting is allowed from here on: the composer takes this bar's place.
    await upsertConversation(api.stepIntoRoom(room.id));
    toast.show('You joined the conversation');
  };

  // "Not now" is disabled while joining is under way, unlike "Cancel" in the note's form, which
  // can be pressed at any time.
  return (
    <>
      <Text style={styles.question}>
        Agents will treat what you write as a request. Join the conversation?
      </Text>
      <View style={styles.buttons}>
        <Button variant="ghost" disabled={busy} onPress={onDone}>
          Not now
        </Button>
        <Button busy={busy} disabled={offline} onPress={() => run(join, "Couldn't join.")}>
          Join the conversation
        </Button>
      </View>
    </>
  );
}

const useStyles = createStyles((c) => ({
  pair: { flexDirection: 'row', gap: 8 },
  half: { flexGrow: 1 },
  note: { minHeight: 84 },
  hint: { ...type.small, color: c.textFaint },
  question: { ...type.body, color: c.textBody },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: 8 },
}));
