import { useState } from 'react';
import { useBusy } from '#/ui/busy';
import type { ShownOutcome } from './panels/slashPanel';
import type { SlashOutcome } from './types';
import type { WrittenAt } from './written/written';

interface Answered {
  /** What was typed. It stays in the box until the command is carried out. */
  line: string;
  outcome: ShownOutcome;
}

export type Commands = ReturnType<typeof useCommands>;

/** Runs one command step at a time and holds what the last one answered. */
export function useCommands() {
  const [answered, setAnswered] = useState<Answered | null>(null);
  const { busy, run } = useBusy();

  return {
    answered,
    close: () => setAnswered(null),
    busy,
    /** What is written while a step runs stays, and so does an answer that an agent was asked for. */
    run: (line: string, { draft, answers }: WrittenAt, step: () => Promise<SlashOutcome>) =>
      run(async () => {
        const outcome = await step();
        if (outcome.kind === 'done' || outcome.kind === 'await' || outcome.kind === 'result')
          draft.finish(line);
        if (outcome.kind === 'await') answers.add(outcome);
        setAnswered(outcome.kind === 'done' || outcome.kind === 'await' ? null : { line, outcome });
      }),
  };
}
