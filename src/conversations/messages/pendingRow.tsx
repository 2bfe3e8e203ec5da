import type { PendingMessage } from '../types';

export interface PendingRowProps {
  pending: PendingMessage;
  onRetry: (pending: PendingMessage) => void;
  onDiscard: (pending: PendingMessage) => void;
}

/** A message of the user's own that the server doesn't have yet. */
export function PendingRow(_: PendingRowProps) {
  return null;
}
