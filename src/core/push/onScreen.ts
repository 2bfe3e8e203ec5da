let onScreen: string | null = null;

/** The conversation that the person is looking at: it needs no notification. */
export function setOnScreenConversation(roomId: string | null): void {
  onScreen = roomId;
}

export function isOnScreen(roomId: unknown): boolean {
  return onScreen !== null && roomId === onScreen;
}
