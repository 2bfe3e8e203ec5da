import { heldOf, useOnePress } from '#/content/blocks/held';
import type { MessageRecord } from '#/core/records/messages';
import { useToast } from '#/ui/toast';

/**
 * Sends what the member decides about the request in a message, and says how that went. A card may leave the screen
 * and come back while its answer is on its way.
 */
export function useDeciding(message: MessageRecord, refresh: () => void) {
  const toast = useToast();
  const { busy, run } = useOnePress<true>(heldOf(message), 'app deciding');

  const decide = (send: () => Promise<void>, done: string) =>
    run(true, async () => {
      try {
        await send();
        toast.show(done);
        refresh();
      } catch (error) {
        toast.fail(error);
      }
    });

  return { busy: Boolean(busy), decide };
}
