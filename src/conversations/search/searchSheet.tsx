import { Button } from '#/ui/controls/button';
import { Sheet, useSheet } from '#/ui/sheet';
import { SearchBody } from './searchBody';

interface SearchSheetProps {
  onClose: () => void;
  /** The query to start with. */
  initial?: string;
  /** The conversation that "This room" searches. */
  roomId?: string;
}

/** Searches messages, places and people. */
export function SearchSheet({ onClose, initial = '', roomId }: SearchSheetProps) {
  return (
    <Sheet full title="Search" action={<DoneButton />} onClose={onClose}>
      <SearchBody initial={initial} roomId={roomId} />
    </Sheet>
  );
}

function DoneButton() {
  const { close } = useSheet();
  return (
    <Button size="sm" variant="ghost" onPress={() => close()}>
      Done
    </Button>
  );
}
