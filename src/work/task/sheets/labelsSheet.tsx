import { Sheet } from '#/ui/sheet';

export function LabelsSheet({ onClose }: { onClose: () => void }) {
  return <Sheet title="LabelsSheet" onClose={onClose} />;
}
