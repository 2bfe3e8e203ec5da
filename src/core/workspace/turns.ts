import { isForeground } from '#/platform/appState';

/** How many milliseconds longer phones may take for each person who hears of the same, and at most. */
const FOR_EACH = 6;
const LONGEST = 30_000;
/** To spread questions over less than this doesn't help the server. */
const AT_ONCE = 1000;

/**
 * What thousands of phones hear of in the same moment, they must not ask the server about in the same moment: each
 * waits for a turn that it draws by chance.
 */
export function createTurns() {
  const waiting = new Map<unknown, ReturnType<typeof setTimeout>>();
  const leave = (what: unknown) => {
    clearTimeout(waiting.get(what));
    waiting.delete(what);
  };

  return {
    /**
     * Looks something up in its turn, if many people hear of the same. For few it does so at once, and drops
     * a turn that is still to come.
     */
    take(what: unknown, lookUp: () => void, people = 0): void {
      const longest = Math.min(people * FOR_EACH, LONGEST);
      if (longest < AT_ONCE) {
        leave(what);
        lookUp();
      } else if (!waiting.has(what)) {
        const turn = () => {
          leave(what);
          // When the app comes back to the foreground, it loads everything anyway.
          if (isForeground()) lookUp();
        };
        waiting.set(what, setTimeout(turn, Math.random() * longest));
      }
    },

    cancel(): void {
      for (const what of [...waiting.keys()]) leave(what);
    },
  };
}
