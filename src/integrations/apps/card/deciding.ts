import { heldOf, useHeld } from '#/content/blocks/held';
import type { MessageRecord } from '#/core/records/messages';
import { useToast } from '#/ui/toast';

/**
 * Sends what the member decides about the request in a message, and says how that went. A card may leave the screen
 * and come back while its answer is on its way.
 */
export function useDeciding(message: MessageRecord, refresh: () => void) {
  const toast = useToast();
  const held = heldOf(message);
  const [busy, setBusy] = useHeld(held, 'app deciding', false);

  const decide = async (send: () => Promise<void>, done: string) => {
    // A second press may come before the first was drawn.
    if (held.read('app deciding')) return;
    setBusy(() => true);
    try {
      await send();
      toast.show(done);
      refresh();
    } catch (error) {
      toast.fail(error);
    }
    setBusy(() => false);
  };

  return { busy, decide };
}
