import { Sheet } from '#/ui/sheet';

export function DueSheet({ onClose }: { onClose: () => void }) {
  return <Sheet title="DueSheet" onClose={onClose} />;
}
