import { createBus } from '#/core/bus';
import type { Draft } from '#/core/written/draft';
import type { Answers } from './answers';
import type { ShownOutcome, SlashOutcome } from './types';

interface CommandNow {
  /** A step is on its way. */
  busy: boolean;
  answered: {
    /** What was typed. It stays in the box until the command is carried out. */
    line: string;
    outcome: ShownOutcome;
  } | null;
}

/**
 * The command that is carried out at a place, one step at a time, and what it answered last. Whoever leaves and
 * comes back finds it still under way, and can't start it again.
 */
export function createCommand(draft: Draft, answers: Answers) {
  const changes = createBus();
  let now: CommandNow = { busy: false, answered: null };
  const change = (next: Partial<CommandNow>) => {
    now = { ...now, ...next };
    changes.emit();
  };
  const close = () => change({ answered: null });

  return {
    subscribe: changes.subscribe,
    now: () => now,
    close,
    /** An error goes away once the person corrects the line. */
    corrected(): void {
      if (now.answered?.outcome.kind === 'error') close();
    },

    /** Takes one step. What the person writes meanwhile stays, and so do answers that agents work on. */
    async run(line: string, step: () => Promise<SlashOutcome>): Promise<void> {
      if (now.busy) return;
      change({ busy: true });
      try {
        const outcome = await step();
        if (outcome.kind === 'done' || outcome.kind === 'await' || outcome.kind === 'result')
          draft.finish(line);
        if (outcome.kind === 'await') answers.add(outcome);
        change({ answered: outcome.kind === 'done' || outcome.kind === 'await' ? null : { line, outcome } });
      } finally {
        change({ busy: false });
      }
    },
  };
}
