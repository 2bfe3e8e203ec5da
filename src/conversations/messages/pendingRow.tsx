/*
 * Draws an outgoing message with the same `Message` component as stored ones, filling in the user
 * as author and the sending state in place of the time. While it is on its way the row is dimmed;
 * once it fails, full opacity returns and a footer gives the reason with buttons to retry or
 * discard.
 */
import { Text, View } from 'react-native';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { PendingMessage } from '#/core/written/outgoing';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { Message } from './message';

interface PendingRowProps {
  pending: PendingMessage;
  onRetry: (pending: PendingMessage) => void;
  onDiscard: (pending: PendingMessage) => void;
}

/** A message of the user's own that the server doesn't have yet. */
export function PendingRow({ pending, onRetry, onDiscard }: PendingRowProps) {
  const styles = useStyles();
  const me = useWorkspaceValue((workspace) => workspace.me);
  // An `error` that is missing or empty falls back to a general sentence, so a failure isn't left
  // without words.
  const { body, fileNames, status, error } = pending;
  const failed = status === 'failed';
  return (
    <View style={failed ? null : styles.sending}>
      <Message
        author={{ name: me.displayName, handle: me.handle, kind: 'human', photo: me.photoUrl }}
        time={stateLabel(pending)}
        body={body}
        foldKey={pending.id}
        attachments={
          fileNames.length > 0 ? (
            <Text numberOfLines={2} style={styles.files}>
              {fileNames.join(', ')}
            </Text>
          ) : null
        }
        footer={
          failed ? (
            <Failure
              reason={error || "Couldn't send."}
              onRetry={() => onRetry(pending)}
              onDiscard={() => onDiscard(pending)}
            />
          ) : null
        }
      />
    </View>
  );
}

/**
 * Failure comes first, so progress still in the record isn't shown then. Otherwise `progress` is a
 * share of 1: 0.456 gives "Sending 46%" and 0 gives "Sending 0%", while undefined means there is
 * no figure to show.
 */
function stateLabel({ status, progress }: PendingMessage): string {
  if (status === 'failed') return 'Not sent';
  return progress === undefined ? 'Sending…' : `Sending ${Math.round(progress * 100)}%`;
}

interface FailureProps {
  reason: string;
  onRetry: () => void;
  onDiscard: () => void;
}

/**
 * Only the reason sits in the live region, so a screen reader announces it at once without the
 * buttons.
 */
function Failure({ reason, onRetry, onDiscard }: FailureProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.failure}>
      <Icon name="circle-alert" size={14} color={c.dangerText} />
      <View role="alert" aria-live="assertive" style={styles.reason}>
        <Text numberOfLines={2} style={styles.words}>
          {reason}
        </Text>
      </View>
      <TextButton label="Retry" onPress={onRetry} />
      <TextButton label="Discard" onPress={onDiscard} />
    </View>
  );
}

/**
 * The words are small, so `hitSlop` widens the area that takes a tap by 10 on each side.
 */
function TextButton({ label, onPress }: { label: string; onPress: () => void }) {
  const styles = useStyles();
  return (
    <Pressable role="button" hitSlop={10} onPress={onPress}>
      <Text style={styles.button}>{label}</Text>
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  sending: { opacity: 0.6 },
  files: { ...type.small, color: c.textMuted },
  failure: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  reason: { flexShrink: 1 },
  words: { ...type.small, color: c.dangerText },
  button: { fontFamily: fonts.sans, fontSize: 13, fontWeight: '600', color: c.textStrong },
}));
