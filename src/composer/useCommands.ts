import { useState } from 'react';
import { useBusy } from '#/ui/busy';
import type { SlashOutcome } from './types';

/** Runs one command step at a time and holds what the last one answered. */
export function useCommands() {
  const [outcome, show] = useState<SlashOutcome | null>(null);
  const { busy, run } = useBusy();

  return {
    outcome,
    show,
    busy,
    /** `clear` empties the composer. After an answer that asks for a correction or a choice the text stays. */
    run: (step: () => Promise<SlashOutcome>, clear: () => void) =>
      run(async () => {
        const answer = await step();
        if (answer.kind === 'done' || answer.kind === 'await' || answer.kind === 'result') clear();
        if (answer.kind !== 'done') show(answer);
      }),
  };
}
