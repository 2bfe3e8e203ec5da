import { useRef, useState } from 'react';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { useToast } from '#/ui/toast';

/** Puts another code in the place of the workspace's, after a second tap. */
export function NewCode() {
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const { busy, run } = useBusy();
  const [armed, setArmed] = useState(false);
  // The server has made one of which this phone couldn't learn: only that is left to do.
  const made = useRef(false);

  const replace = async () => {
    const { api, reload } = workspaceNow();
    if (!made.current) await api.newInviteCode();
    made.current = true;
    await reload();
    made.current = false;
    setArmed(false);
    toast.show('New code made; the old one stopped working');
  };

  return (
    <Button
      full
      variant="ghost"
      icon="refresh-cw"
      busy={busy}
      onPress={() => (armed ? run(replace) : setArmed(true))}
      style={{ marginTop: 16 }}
    >
      {armed ? 'Tap again: the old code stops working' : 'Make a new code'}
    </Button>
  );
}
