import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { useToast } from '#/ui/toast';

/** Marks as read what the screen shows, and says so once the server has it. */
export function ReadAllButton({ readAll }: { readAll: () => Promise<unknown> }) {
  const toast = useToast();
  const { busy, run } = useBusy();
  const read = async () => {
    await readAll();
    toast.show('All marked as read');
  };
  return (
    <Button
      size="sm"
      variant="ghost"
      busy={busy}
      onPress={() => run(read)}
      // So that the button's words end where the lists do.
      style={{ alignSelf: 'center', marginRight: -14 }}
    >
      Mark all read
    </Button>
  );
}
