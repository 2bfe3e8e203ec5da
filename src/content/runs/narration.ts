import { lowerFirst, shorten } from '#/core/text/format';
import { isDoing, oneLine, type PlainStep, plainStep, type ReadFile, type Step } from './plainStep';

// Steps are oldest first everywhere.

/** What an agent is doing, in one line. */
export function liveText(steps: readonly Step[]): string {
  const step = steps.at(-1);
  if (!step) return 'Getting started';
  return step.kind === 'text' ? 'Writing its reply' : oneLine(step.text);
}

/** A run in words, as its ticket tells it. */
export interface RunVoice {
  /** "starting" until the first real step. */
  phase: 'starting' | 'thinking' | 'working' | 'writing';
  /** Follows the agent's name. */
  doing: string;
  thought: string | null;
  /** The last things it did, while it works. */
  trail: TrailLine[];
  /** What a screen reader says after the agent's name: it doesn't change with every step. */
  announce: string;
}

export interface TrailLine {
  /** Its place in the whole trail, which it keeps. */
  place: number;
  text: string;
  /** The agent is still at it. */
  now: boolean;
}

const ANNOUNCED = {
  starting: 'is getting started',
  thinking: 'is thinking',
  working: 'is working',
  writing: 'is writing back',
};

export function runVoice(steps: readonly Step[]): RunVoice {
  const plain = steps.map(plainStep);
  let phase: RunVoice['phase'] = 'starting';
  let doing = 'is getting started';
  let thought: string | null = null;
  for (const [index, step] of plain.entries()) {
    if (step.sort === 'note' || step.sort === 'attention') continue;
    doing = step.doing;
    if (step.sort === 'writing') {
      phase = 'writing';
    } else if (step.sort === 'thinking') {
      phase = 'thinking';
      thought = thoughtOf(steps[index]?.text ?? '');
    } else {
      phase = 'working';
      thought = null;
    }
  }
  const trail = phase === 'working' ? lastOf(trailOf(plain), doing) : [];
  return { phase, doing, thought, trail, announce: ANNOUNCED[phase] };
}

/** "Thinking (12s): About the layout." becomes "Thinking about the layout…". */
function thoughtOf(text: string): string | null {
  const [, said] = /^thinking\s*(?:\([^)]*\))?\s*[:·-]\s*(.+)$/is.exec(text.trim()) ?? [];
  if (!said) return null;
  const thought = shorten(oneLine(said.replace(/^(about|of)\s+/i, '')), 110).replace(/[.…:]+$/, '');
  return thought ? `Thinking about ${lowerFirst(thought)}…` : null;
}

interface TrailItem {
  text: string;
  /** The files that the agent read one after the other, each only once. */
  reads?: ReadFile[];
}

const OFF_THE_TRAIL: PlainStep['sort'][] = ['note', 'thinking', 'writing', 'attention'];

/** What the agent did, without repeats. However many files it reads in a row, they take one line. */
function trailOf(steps: readonly PlainStep[]): string[] {
  const trail: TrailItem[] = [];
  for (const { sort, text, file } of steps) {
    if (OFF_THE_TRAIL.includes(sort)) continue;
    const newest = trail.at(-1);
    if (file && newest?.reads) {
      if (!newest.reads.some(({ name }) => name === file.name)) newest.reads.push(file);
    } else if (newest?.text !== text) {
      trail.push({ text, reads: file && [file] });
    }
  }
  return trail.map(({ text, reads = [] }) => {
    const [first, ...others] = reads;
    if (!first || others.length === 0) return text;
    const shared = others.every(({ folder }) => folder === first.folder) && first.folder;
    return `Looking at ${reads.length} files${shared ? ` in ${shared}` : ''}`;
  });
}

/** The end of a trail, less the line that the headline says already. What is over stands in the past tense. */
function lastOf(trail: string[], doing: string): TrailLine[] {
  const newest = trail.length - 1;
  const saidAbove = isDoing(trail[newest] ?? '') === doing;
  const lines = trail.map((text, place) => {
    const now = place === newest;
    return { place, text: now ? text : inThePast(text), now };
  });
  return saidAbove ? lines.slice(0, -1).slice(-2) : lines.slice(-3);
}

const PAST = new Map(
  Object.entries({
    reading: 'Read',
    recalling: 'Recalled',
    editing: 'Edited',
    writing: 'Wrote',
    running: 'Ran',
    searching: 'Searched',
    looking: 'Looked',
    setting: 'Set',
    checking: 'Checked',
    planning: 'Planned',
    posting: 'Posted',
    saving: 'Saved',
    opening: 'Opened',
    uploading: 'Uploaded',
    messaging: 'Messaged',
    asking: 'Asked',
    using: 'Used',
    finding: 'Found',
    building: 'Built',
    installing: 'Installed',
    deleting: 'Deleted',
    moving: 'Moved',
    calling: 'Called',
    viewing: 'Viewed',
    listening: 'Listened',
    defining: 'Defined',
    commenting: 'Commented',
    noting: 'Noted',
    scheduling: 'Scheduled',
    proposing: 'Proposed',
    suggesting: 'Suggested',
    bringing: 'Brought',
    starting: 'Started',
    finishing: 'Finished',
    getting: 'Got',
    making: 'Made',
    previewing: 'Previewed',
    removing: 'Removed',
    archiving: 'Archived',
    sharing: 'Shared',
  }),
);

function inThePast(line: string): string {
  return line.replace(/^\w+/, (word) => PAST.get(word.toLowerCase()) ?? word);
}
