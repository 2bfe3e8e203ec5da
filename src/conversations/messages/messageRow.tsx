import type { MessageRecord } from '#/core/records/messages';

export interface MessageRowProps {
  message: MessageRecord;
  /** It goes on in the voice of the message above. */
  grouped: boolean;
  /** The main list of a room or a direct message. */
  inRoom: boolean;
  /** Shows the agent work that the message started. By default where `inRoom` is set. */
  withTickets?: boolean;
  /** Makes it stand out for a moment. */
  flash?: boolean;
  onLongPress: (message: MessageRecord) => void;
  onOpenThread?: (rootId: string) => void;
  onAddReaction?: (message: MessageRecord) => void;
}

export function MessageRow(_: MessageRowProps) {
  return null;
}
