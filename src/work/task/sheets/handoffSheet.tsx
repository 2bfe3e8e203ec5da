/*
 * Shows a sheet with only a title, which onClose closes.
 */
import { Sheet } from '#/ui/sheet';

export function HandoffSheet({ onClose }: { onClose: () => void }) {
  return <Sheet title="HandoffSheet" onClose={onClose} />;
}
