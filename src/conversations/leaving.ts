/** The conversations that the person is leaving by their own doing, as opposed to being removed from them. */
const leaving = new Set<string>();

export function markLeaving(conversationId: string): void {
  leaving.add(conversationId);
}

/** Takes the mark off and tells whether it was there. */
export function takeLeaving(conversationId: string): boolean {
  return leaving.delete(conversationId);
}
