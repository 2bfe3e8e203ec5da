import { isForeground } from '#/platform/appState';

/** How much longer phones may take for each person who hears of the same, and at most. */
const FOR_EACH = 6;
const LONGEST = 30_000;
/** Less than this spreads nothing that the server would notice. */
const AT_ONCE = 1000;

/**
 * What thousands of phones hear of in the same moment, they must not ask the server about in the same moment: each
 * waits for a turn that it draws by chance.
 */
export function createTurns() {
  /** How long the turns of what happens right now may take. */
  let spread = 0;
  const waiting = new Map<unknown, ReturnType<typeof setTimeout>>();
  const leave = (what: unknown) => {
    clearTimeout(waiting.get(what));
    waiting.delete(what);
  };

  return {
    /** What `follow` has looked up waits for its turn, when that many people hear of the same. */
    among(people: number, follow: () => void): void {
      const longest = Math.min(people * FOR_EACH, LONGEST);
      spread = longest < AT_ONCE ? 0 : longest;
      try {
        follow();
      } finally {
        spread = 0;
      }
    },

    /** Looks something up in its turn, or now: that makes up for a turn that is still to come. */
    take(what: unknown, lookUp: () => void): void {
      if (spread === 0) {
        leave(what);
        lookUp();
      } else if (!waiting.has(what)) {
        const turn = () => {
          leave(what);
          // Whoever comes back has everything loaded anyway.
          if (isForeground()) lookUp();
        };
        waiting.set(what, setTimeout(turn, Math.random() * spread));
      }
    },

    cancel(): void {
      for (const what of [...waiting.keys()]) leave(what);
    },
  };
}
