import type { SlashOutcome } from '../types';

export const DONE: SlashOutcome = { kind: 'done' };

/** `message` is a finished sentence for the person. */
export function refused(message: string): SlashOutcome {
  return { kind: 'error', message };
}
