import { type RunVoice, runVoice, type TrailLine } from './narration';
import type { Step } from './plainStep';

/** What an unfinished run waits for, or "working". */
export type Standing = 'queued' | 'offline' | 'permission' | 'attention' | 'working';

export interface LiveRun {
  standing: Standing;
  steps: readonly Step[];
  /** What the agent reads before it starts. */
  scope: string;
  /** How many runs the agent does before this one. */
  position?: number | null;
  /** How long ago the run was asked for, in words. */
  waited: string;
  computer?: string;
  /** The first person who may give permission; absent when the person at the phone may give it. */
  decider?: string;
  /** What the run asks to be allowed. */
  asked?: string;
}

export interface LiveWords {
  /** Follows the agent's name. */
  headline: string;
  detail: string | null;
  /** What a screen reader hears after the agent's name: it doesn't change with every step or second. */
  announce: string;
  phase?: RunVoice['phase'];
  trail: TrailLine[];
}

export function liveWords(run: LiveRun): LiveWords {
  if (run.standing === 'working') return workingWords(run);
  const [headline, detail] = waitingWords(run);
  return { headline, detail, announce: headline, trail: [] };
}

function workingWords({ steps, scope }: LiveRun): LiveWords {
  const { phase, doing, thought, trail, announce } = runVoice(steps);
  const details = {
    starting: `Reading ${scope}…`,
    thinking: thought ?? 'Thinking…',
    working: null,
    writing: null,
  };
  const headline = phase === 'writing' ? 'is writing back…' : doing;
  return { headline, detail: details[phase], announce, phase, trail };
}

function waitingWords({ standing, position, waited, computer, decider, asked }: LiveRun): [string, string] {
  switch (standing) {
    case 'queued':
      return [position ? `is queued · ${position} ahead` : 'is queued', `Waiting its turn · ${waited}`];
    case 'offline':
      return [`is waiting for ${computer ?? 'its computer'}`, `Offline · waiting ${waited}`];
    case 'permission':
      return [
        decider ? `is waiting for ${decider} to allow a step` : 'needs your OK',
        asked || 'A step it wants to take',
      ];
    default:
      return ['needs an OK on its computer', 'Approve or deny it there, and it carries on'];
  }
}
