/** How a conversation ends for a person by their own doing, as opposed to being removed from it. */
type Leaving = 'left' | 'deleted';

const leaving = new Map<string, Leaving>();

/**
 * Marks a conversation while `call` ends it: at once, because the server's event may arrive before its answer.
 * Taken back when the call fails.
 */
export async function markLeaving(
  conversationId: string,
  call: Promise<unknown>,
  how: Leaving = 'left',
): Promise<void> {
  leaving.set(conversationId, how);
  try {
    await call;
  } catch (error) {
    leaving.delete(conversationId);
    throw error;
  }
}

/** Takes the mark off and tells what it was. */
export function takeLeaving(conversationId: string): Leaving | undefined {
  const how = leaving.get(conversationId);
  leaving.delete(conversationId);
  return how;
}
