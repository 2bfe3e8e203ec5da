import { Sheet } from '#/ui/sheet';

export function DescriptionSheet({ onClose }: { onClose: () => void }) {
  return <Sheet title="DescriptionSheet" onClose={onClose} />;
}
