import { useState } from 'react';
import { View } from 'react-native';
import type { Automation } from '#/core/records/integrations';
import { useWorkspaceValue } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { Hint } from '#/ui/controls/text';
import { useLeaveWhen } from '#/ui/leaveWhen';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import type { ShownAutomation } from './useAutomation';

interface ActionsProps {
  automation: Automation;
  shown: ShownAutomation;
}

/** What the member may do with an automation, one thing at a time. */
export function Actions({ automation, shown: { api, reload, show, setOff, remove } }: ActionsProps) {
  const { id, name, paused } = automation;
  const styles = useStyles();
  const toast = useToast();
  const { busy, run } = useBusy();
  const [deleted, setDeleted] = useState(false);
  useLeaveWhen(deleted);

  const start = (tryOnce: boolean) =>
    run(async () => {
      await setOff(tryOnce);
      // Said before anything is loaded: if loading failed, the person would think that the run did, and start
      // it again.
      toast.show(tryOnce ? 'Trying it once: its answer stays in its history' : `${name} is running`);
      await reload();
    });
  const pause = () =>
    run(async () => {
      show(await api.pause(id));
      toast.show('Paused');
    });
  const resume = () =>
    run(async () => {
      show(await api.resume(id));
      toast.show('Resumed');
    });
  const deleteIt = async () => {
    await remove();
    toast.show(`Deleted ${name}`);
    setDeleted(true);
  };
  const askToDelete = () =>
    askAlert({
      title: `Delete ${name}?`,
      message: 'Its schedule and webhook stop. Its past answers stay in the conversation.',
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Delete it', style: 'destructive', onPress: () => run(deleteIt) },
      ],
    });

  return (
    <View style={styles.actions}>
      <View style={styles.line}>
        <Button icon="play" disabled={paused} busy={busy} onPress={() => start(false)} style={styles.button}>
          Run now
        </Button>
        <Button variant="secondary" icon="eye" busy={busy} onPress={() => start(true)} style={styles.button}>
          Try it once
        </Button>
      </View>
      <View style={styles.line}>
        <Button
          // Two buttons, so that the second half of a double tap on one doesn't press the other.
          key={paused ? 'resume' : 'pause'}
          variant="secondary"
          icon={paused ? 'play' : 'pause'}
          busy={busy}
          onPress={paused ? resume : pause}
          style={styles.button}
        >
          {paused ? 'Resume' : 'Pause'}
        </Button>
        <Button variant="danger" icon="trash-2" busy={busy} onPress={askToDelete} style={styles.button}>
          Delete
        </Button>
      </View>
      <Hint style={styles.hint}>
        Try it once runs it now but keeps its answer in its history instead of posting it. Editing it is on
        the desktop.
      </Hint>
    </View>
  );
}

/** Who may do these things, for those who may not. */
export function LockedActions({ createdBy }: { createdBy: string }) {
  const creator = useWorkspaceValue(({ member }) => member(createdBy)?.displayName) ?? 'Its owner';
  return (
    <Note icon="lock">
      {`${creator}, the room's creator and workspace owners in the room can change or run it.`}
    </Note>
  );
}

const useStyles = createStyles((c) => ({
  actions: { gap: 10 },
  line: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
  hint: { marginTop: 0, color: c.textFaint },
}));
