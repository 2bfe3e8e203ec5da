interface Place {
  roomId: string;
  /** The thread in it, where that is open. */
  threadId: string | null;
}

let lookedAt: Place | null = null;

/**
 * What the person is looking at needs no notification. Returns what ends that, unless another place has come on screen
 * meanwhile.
 */
export function setLookedAt(roomId: string | null, threadId: string | null = null): () => void {
  const place = roomId === null ? null : { roomId, threadId };
  lookedAt = place;
  return () => {
    if (lookedAt === place) lookedAt = null;
  };
}

/** Reminders may name the room where a task or huddle was agreed on, which doesn't show the thing itself. */
const REMINDERS: unknown[] = ['todo', 'huddle_scheduled', 'huddle_reminder'];

/** Whether a notification with this data is about what the person is looking at. */
export function isLookedAt({
  kind = 'message',
  roomId,
  messageId,
  threadId,
}: Record<string, unknown>): boolean {
  if (!lookedAt || roomId !== lookedAt.roomId || REMINDERS.includes(kind)) return false;
  // A message that starts a thread stands in its room. Anything else about a thread shows only there.
  const place = kind === 'message' && threadId === messageId ? null : threadId;
  return (place || null) === lookedAt.threadId;
}
