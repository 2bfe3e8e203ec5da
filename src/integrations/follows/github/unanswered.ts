/** For each room, what ends with the last answer to a change of its follows. */
const answers = new Map<string, Promise<unknown>>();

/** Keeps a change in mind: it goes on after the sheet around it has closed. */
export function noted<T>(roomId: string, change: Promise<T>): Promise<T> {
  const before = answers.get(roomId);
  const over = () => before;
  answers.set(roomId, change.then(over, over));
  return change;
}

/** Follows that are loaded earlier are old, and what is changed next, worked out from them, would undo the rest. */
export async function changesAnswered(roomId: string): Promise<void> {
  await answers.get(roomId);
}
