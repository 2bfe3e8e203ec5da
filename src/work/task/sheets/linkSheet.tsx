import { Sheet } from '#/ui/sheet';

export function LinkSheet({ onClose }: { onClose: () => void }) {
  return <Sheet title="LinkSheet" onClose={onClose} />;
}
