/*
 * Deletes after a second tap, then closes the sheet and goes back. A press first passes
 * useSecondTap, which runs the work under useBusy, and that is given onProblem for what goes
 * wrong.
 */
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { goBack } from '#/ui/navigation';
import { useSecondTap } from '#/ui/secondTap';
import { useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';

interface RemoveButtonProps {
  name: string;
  remove: () => Promise<unknown>;
  onProblem: (problem: string | undefined) => void;
}

/** Removes an agent, and leaves the screen that was about it. */
export function RemoveButton({ name, remove, onProblem }: RemoveButtonProps) {
  const toast = useToast();
  const { close } = useSheet();
  const { busy, run } = useBusy(onProblem);

  const work = async () => {
    // This has to come first: if it rejects, the sheet stays open and no toast says that the agent
    // is gone.
    await remove();
    close(goBack);
    toast.show(`${name} removed`);
  };
  const { armed, press } = useSecondTap(() => run(work));
  return (
    <Button full variant="danger" icon="trash-2" busy={busy} onPress={press} style={{ marginTop: 24 }}>
      {armed ? 'Tap again: it forgets its memory too' : `Remove ${name}`}
    </Button>
  );
}
