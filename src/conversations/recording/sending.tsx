import { useState } from 'react';
import { View } from 'react-native';
import { useUnsent } from '#/platform/unfinished';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import type { IconName } from '#/ui/icon';
import { useSheet } from '#/ui/sheet';
import { useStillOpen } from '#/ui/stillOpen';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import type { RecordedClip, SendClip } from './clips';

/**
 * Sends a clip, and closes the sheet once it is posted. An upload goes on after the sheet was closed: should it
 * fail then, a toast says so.
 */
export function useSending(onSend: SendClip, onFail: (reason: string) => void) {
  const { close } = useSheet();
  const toast = useToast();
  const stillOpen = useStillOpen();
  const [progress, setProgress] = useState(0);
  const { busy, run } = useBusy((problem = '') => (stillOpen() ? onFail(problem) : toast.fail(problem)));

  const send = (clip: RecordedClip | Promise<RecordedClip>) =>
    run(async () => {
      setProgress(0);
      await onSend(await clip, setProgress);
      close();
    }, "Couldn't send the clip.");
  return { progress: busy ? progress : null, send };
}

interface SendRowProps {
  /** What throws the recording away. */
  again: { label: string; icon: IconName; onPress: () => void };
  /** Of the upload; null while none is under way. */
  progress: number | null;
  onSend: () => void;
}

export function SendRow({ again, progress, onSend }: SendRowProps) {
  const styles = useStyles();
  const sending = progress !== null;
  useUnsent(!sending);
  return (
    <View style={styles.row}>
      <Button variant="secondary" icon={again.icon} disabled={sending} onPress={again.onPress}>
        {again.label}
      </Button>
      <Button icon="arrow-up" busy={sending} onPress={onSend} style={styles.send}>
        {sending ? `Sending ${Math.round(progress * 100)}%` : 'Send'}
      </Button>
    </View>
  );
}

const useStyles = createStyles(() => ({
  row: { flexDirection: 'row', gap: 10, marginTop: 14 },
  send: { flex: 1 },
}));
