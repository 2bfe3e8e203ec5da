interface Place {
  roomId: string;
  /** The thread in it, where that is read by itself. */
  threadId: string | null;
}

let onScreen: Place | null = null;

/** What the person is looking at needs no notification. */
export function setOnScreenConversation(roomId: string | null, threadId: string | null = null): void {
  onScreen = roomId === null ? null : { roomId, threadId };
}

/** Whether a notification with this data is about what the person is looking at. */
export function isOnScreen({ roomId, threadId }: Record<string, unknown>): boolean {
  if (!onScreen || roomId !== onScreen.roomId) return false;
  return onScreen.threadId === null || threadId === onScreen.threadId;
}
