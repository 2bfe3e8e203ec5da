import type { RunStep } from '#/core/records/runs';

/** What an agent is doing, in one line. `steps` are oldest first. */
export function liveText(steps: readonly RunStep[]): string {
  const step = steps.at(-1);
  if (!step) return 'Getting started';
  return step.kind === 'text' ? 'Writing its reply' : step.text.replace(/\s+/g, ' ').trim();
}
