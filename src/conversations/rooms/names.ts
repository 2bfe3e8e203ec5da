export const ROOM_NAME_MAX = 40;
export const TOPIC_MAX = 80;

/** The room name that a typed text stands for. A dash at its end stays: more may be typed after it. */
export function roomSlug(typed: string): string {
  return typed
    .trim()
    .toLowerCase()
    .replace(/^#+/, '')
    .replace(/[\s_.]+/g, '-')
    .replace(/[^a-z0-9-]/g, '')
    .replace(/-{2,}/g, '-')
    .replace(/^-/, '')
    .slice(0, ROOM_NAME_MAX);
}

/** Why a room can't have this name. */
export function roomNameProblem(slug: string, taken: readonly string[]): string | undefined {
  if (!slug) return 'Give it a name.';
  if (slug.endsWith('-')) return 'End it with a letter or number.';
  if (!/^[a-z0-9][a-z0-9-]*$/.test(slug)) return 'Lowercase letters, numbers and dashes only.';
  if (taken.includes(slug)) return `#${slug} is taken. Try another.`;
  return undefined;
}
