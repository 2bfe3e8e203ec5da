import { useRef, useState } from 'react';
import type { SlashOutcome } from './types';

/** Runs one command step at a time and holds what the last one answered. */
export function useCommands() {
  const [outcome, show] = useState<SlashOutcome | null>(null);
  const [busy, setBusy] = useState(false);
  // A second tap can come before the first has drawn anything.
  const running = useRef(false);

  return {
    outcome,
    show,
    busy,
    /** `clear` empties the composer. After an answer that asks for a correction or a choice the text stays. */
    async run(step: () => Promise<SlashOutcome>, clear: () => void) {
      if (running.current) return;
      running.current = true;
      setBusy(true);
      await step()
        .then((answer) => {
          if (answer.kind === 'done' || answer.kind === 'await' || answer.kind === 'result') clear();
          if (answer.kind !== 'done') show(answer);
        })
        .finally(() => {
          running.current = false;
          setBusy(false);
        });
    },
  };
}
