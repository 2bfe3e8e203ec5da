/*
 * Shows a clip's transcript, a note that one is being made, or a button that asks for one. The
 * attachment decides which of the three is drawn, and the answer to a request is never kept here:
 * the view moves on only when the parent passes an updated attachment. Local state covers no more
 * than whether the text is unfolded, whether a request is running and what went wrong with it.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { Attachment } from '#/core/records/messages';
import { isConflict } from '#/core/server/request';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

/** What a clip says in words, or how far the server is with writing it down. */
export function ClipTranscript({ file }: { file: Attachment }) {
  // A file without a clip record leaves both undefined and so ends at the button.
  const { transcript, transcriptStatus } = file.clip ?? {};
  // Text wins over the status, so words that are there show even beside 'pending' or 'failed'. An
  // empty transcript counts as none, and the status decides.
  if (transcript) return <Transcript text={transcript} />;
  if (transcriptStatus === 'pending') return <TranscriptNote />;
  return <TranscribeAsk fileId={file.id} failed={transcriptStatus === 'failed'} />;
}

function Transcript({ text }: { text: string }) {
  const { c } = useTheme();
  const styles = useStyles();
  // Folded to two lines at first, and again whenever the row is mounted anew.
  const [open, setOpen] = useState(false);
  return (
    <Pressable
      role="button"
      aria-expanded={open}
      accessibilityHint={open ? 'Shows less' : 'Shows the whole transcript'}
      onPress={() => setOpen(!open)}
      style={styles.line}
    >
      <Captions colour={c.textFaint} />
      <Text numberOfLines={open ? undefined : 2} style={styles.text}>
        {text}
      </Text>
    </Pressable>
  );
}

function TranscriptNote() {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.line}>
      <Captions colour={c.textFaint} />
      <Text style={styles.text}>Transcribing…</Text>
    </View>
  );
}

const NO_SPEECH_TO_TEXT =
  'This workspace has no speech-to-text yet. An owner can add one in the workspace settings.';

/** Asks the server for a transcript. That it works on one, and the words, come with the updated message. */
function TranscribeAsk({ fileId, failed }: { fileId: string; failed: boolean }) {
  const { c } = useTheme();
  const styles = useStyles();
  const transcribeClip = useWorkspaceValue(({ api }) => api.transcribeClip);
  const [error, setError] = useState<string>();
  const { busy, run } = useBusy(setError);

  const transcribe = async () => {
    try {
      await transcribeClip(fileId);
    } catch (failure) {
      // A conflict is taken to mean that the workspace has no speech-to-text, so it is swapped for
      // words that say who can change that. Other failures go on to `run` as they are.
      throw isConflict(failure) ? new Error(NO_SPEECH_TO_TEXT) : failure;
    }
  };

  // Busy is tested before `failed`, which stays true during a second try until the message is
  // updated: the old failure would otherwise stand there while the new request runs.
  const [words, label] = busy
    ? ['Transcribing…', 'Transcribing']
    : failed
      ? ["Couldn't be transcribed. Try again", 'Try transcribing again']
      : ['Transcribe', 'Transcribe'];
  return (
    <View>
      <Pressable
        role="button"
        aria-label={label}
        disabled={busy}
        hitSlop={8}
        onPress={() => run(transcribe, "Couldn't transcribe it.")}
        style={styles.line}
      >
        <Captions colour={c.textLink} />
        <Text style={[styles.text, styles.link]}>{words}</Text>
      </Pressable>
      {error ? (
        <View role="alert" aria-live="assertive">
          <Text style={styles.error}>{error}</Text>
        </View>
      ) : null}
    </View>
  );
}

function Captions({ colour }: { colour: string }) {
  const styles = useStyles();
  return <Icon name="captions" size={14} color={colour} style={styles.icon} />;
}

const useStyles = createStyles((c) => ({
  line: { flexDirection: 'row', alignSelf: 'flex-start', gap: 6, marginTop: 6 },
  icon: { marginTop: 2 },
  text: { ...type.small, flexShrink: 1, color: c.textMuted },
  link: { color: c.textLink },
  error: { ...type.small, marginTop: 4, color: c.dangerText },
}));
