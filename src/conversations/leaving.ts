/** How a conversation ends for a person by their own doing, as opposed to being removed from it. */
export type Leaving = 'left' | 'deleted';

const leaving = new Map<string, Leaving>();

/** Before the server is asked: its event may arrive before its answer. Taken back when the call fails. */
export function markLeaving(conversationId: string, how: Leaving = 'left'): void {
  leaving.set(conversationId, how);
}

/** Takes the mark off and tells what it was. */
export function takeLeaving(conversationId: string): Leaving | undefined {
  const how = leaving.get(conversationId);
  leaving.delete(conversationId);
  return how;
}
