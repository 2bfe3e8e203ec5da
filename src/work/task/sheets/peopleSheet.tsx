import { Sheet } from '#/ui/sheet';

export function PeopleSheet({ onClose }: { onClose: () => void }) {
  return <Sheet title="PeopleSheet" onClose={onClose} />;
}
