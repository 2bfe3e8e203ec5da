interface SearchSheetProps {
  onClose: () => void;
  /** The query to start with. */
  initial?: string;
  /** The conversation that "This room" searches. */
  roomId?: string;
}

/** Searches messages, places and people. */
export function SearchSheet(_: SearchSheetProps) {
  return null;
}
