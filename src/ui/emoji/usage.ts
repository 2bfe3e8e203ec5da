import { readPref, writePref } from '#/core/session/preferences';
import { isCustom, withoutTone } from './emojiIndex';

/** Fills the frequently used emoji until a person has some of their own. */
export const WORK_EMOJI = [
  ...['✅', '👀', '🙌', '🙏', '➕', '👏', '💡', '🎯', '👋', '👍', '🎉'],
  ...['1\uFE0F\u20E3', '2\uFE0F\u20E3', '3\uFE0F\u20E3', '📣', '⚪', '🔵', '🔴'],
];

export const DEFAULT_QUICK = ['✅', '👀', '🙌'];

const USAGE = 'emoji.usage.v1';
const TONE = 'emoji.tone.v1';
const MOST_KEPT = 60;
const WEEK_MS = 604_800_000;

interface Use {
  count: number;
  /** Milliseconds since the epoch. */
  last: number;
}

/** Counts one use, whatever the skin tone. */
export function recordUse(text: string): void {
  const emoji = isCustom(text) ? text : withoutTone(text);
  const uses = readUses();
  uses.set(emoji, { count: (uses.get(emoji)?.count ?? 0) + 1, last: Date.now() });
  const kept = [...uses].sort(([, a], [, b]) => b.count - a.count).slice(0, MOST_KEPT);
  writePref(USAGE, JSON.stringify(Object.fromEntries(kept)));
}

/** The most used first; a week without use halves what the uses count. */
export function frequentEmoji(most: number): string[] {
  const now = Date.now();
  const weight = ({ count, last }: Use) => count / (1 + Math.max(0, now - last) / WEEK_MS);
  return [...readUses()]
    .sort(([, a], [, b]) => weight(b) - weight(a))
    .slice(0, most)
    .map(([emoji]) => emoji);
}

export function quickReactions(): string[] {
  return [...new Set([...frequentEmoji(3), ...DEFAULT_QUICK])].slice(0, 3);
}

/** The skin tone to pick emoji in: 1 (light) to 5 (dark), or 0 for the yellow form. */
export function readTone(): number {
  const tone = Number(readPref(TONE));
  return Number.isInteger(tone) && tone >= 0 && tone <= 5 ? tone : 0;
}

export function saveTone(tone: number): void {
  writePref(TONE, String(tone));
}

function readUses(): Map<string, Use> {
  try {
    const stored: unknown = JSON.parse(readPref(USAGE) ?? '{}');
    return new Map(isRecord(stored) ? Object.entries(stored) : []);
  } catch {
    return new Map();
  }
}

function isRecord(value: unknown): value is Record<string, Use> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
