import { useRef } from 'react';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { useSecondTap } from '#/ui/secondTap';
import { useToast } from '#/ui/toast';

/** Puts another code in the place of the workspace's, after a second tap. */
export function NewCode() {
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const { busy, run } = useBusy();
  // The server has made a new code, but this phone couldn't load it: only loading is left to do.
  const made = useRef(false);

  const replace = async (disarm: () => void) => {
    const { api, reload } = workspaceNow();
    if (!made.current) await api.newInviteCode();
    made.current = true;
    await reload();
    made.current = false;
    disarm();
    toast.show('New code made; the old one stopped working');
  };

  const { armed, press } = useSecondTap((disarm) => run(() => replace(disarm)));

  return (
    <Button full variant="ghost" icon="refresh-cw" busy={busy} onPress={press} style={{ marginTop: 8 }}>
      {armed ? 'Tap again: the old code stops working' : 'Make a new code'}
    </Button>
  );
}
