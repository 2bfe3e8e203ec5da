/** For each list of follows, what ends with the last answer to a change of it. */
const answers = new Map<string, Promise<unknown>>();

/** Keeps a change in mind: it goes on after the sheet around it has closed. */
export function noted<T>(list: string, change: Promise<T>): Promise<T> {
  const before = answers.get(list);
  const over = () => before;
  answers.set(list, change.then(over, over));
  return change;
}

/** Follows that are loaded earlier are old, and what is changed next, worked out from them, would undo the rest. */
export async function changesAnswered(list: string): Promise<void> {
  await answers.get(list);
}
