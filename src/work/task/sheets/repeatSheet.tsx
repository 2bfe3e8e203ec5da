import { Sheet } from '#/ui/sheet';

export function RepeatSheet({ onClose }: { onClose: () => void }) {
  return <Sheet title="RepeatSheet" onClose={onClose} />;
}
