/** For each list of follows, a promise that ends when the last change of the list is answered. */
const answers = new Map<string, Promise<unknown>>();

/** Keeps a change in mind: it goes on after the sheet around it has closed. */
export function noted<T>(list: string, change: Promise<T>): Promise<T> {
  const before = answers.get(list);
  const over = () => before;
  answers.set(list, change.then(over, over));
  return change;
}

/**
 * Await this before loading follows: otherwise old ones may come, and the next change, worked out from them,
 * would undo the others.
 */
export async function changesAnswered(list: string): Promise<void> {
  await answers.get(list);
}
