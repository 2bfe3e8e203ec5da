import { createBus } from '#/core/bus';
import type { PrivateAnswer } from './types';

export type Answers = ReturnType<typeof createAnswers>;

/** The private answers that the person asked for at a place, oldest first, until they are done with them. */
export function createAnswers() {
  const changes = createBus();
  let asked: readonly PrivateAnswer[] = [];
  return {
    subscribe: changes.subscribe,
    now: () => asked,
    add(answer: PrivateAnswer): void {
      asked = [...asked, answer];
      changes.emit();
    },
    /** False when another box of the place has taken it already. */
    take(answer: PrivateAnswer): boolean {
      if (!asked.includes(answer)) return false;
      asked = asked.filter((other) => other !== answer);
      changes.emit();
      return true;
    },
  };
}
