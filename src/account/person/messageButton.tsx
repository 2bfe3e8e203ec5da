/*
 * On a press, asks the server for the conversation and hands the pending answer to `openComing`,
 * with the button busy meanwhile.
 */
import type { Member } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { openComing } from '#/ui/navigation';

/** Opens the direct message with a person, which the server makes when there is none. */
export function MessageButton({ person }: { person: Member }) {
  const workspaceNow = useWorkspaceNow();
  const { busy, run } = useBusy();

  // One reading of the workspace serves both the request and the opening. The result is returned
  // so that `run` can follow it.
  const open = () => {
    const workspace = workspaceNow();
    return openComing(workspace, workspace.api.openDm([person.id]));
  };

  return (
    <Button full icon="message-circle" busy={busy} onPress={() => run(open, "Couldn't open it.")}>
      {`Message ${firstName(person.displayName)}`}
    </Button>
  );
}
