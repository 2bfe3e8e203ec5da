/*
 * Ranks items by how well their name, shortcodes and keywords fit a cleaned query, and returns the
 * best first. The lower of the name's and the codes' ranks counts, and a keyword can only improve
 * a poor one. Equal ranks keep the order of the input, which callers use to put some items in
 * front.
 */
import type { EmojiItem } from './emojiIndex';

/** The items that fit a name or a part of it, the best first. */
export function searchEmoji(items: EmojiItem[], text: string, limit = 120): EmojiItem[] {
  const query = text.trim().toLowerCase().replace(/^:/, '').replace(/:$/, '');
  if (!query) return [];
  return items
    .map((item) => ({ item, rank: rankOf(item, query) }))
    .filter(({ rank }) => rank < NO_MATCH)
    .sort((a, b) => a.rank - b.rank)
    .slice(0, limit)
    .map(({ item }) => item);
}

/**
 * One more than the worst rank that still counts as a match, which is 5.
 */
const NO_MATCH = 6;

/** How well an item fits; 0 is best. */
function rankOf({ name, shortcodes, keywords }: EmojiItem, query: string): number {
  const rank = Math.min(
    rankOfName(name.toLowerCase(), query),
    ...shortcodes.map((code) => rankOfCode(code, query)),
  );
  return rank > 3 && keywords.some((keyword) => keyword.startsWith(query)) ? 3 : rank;
}

function rankOfCode(code: string, query: string): number {
  if (code === query) return 0;
  if (code.startsWith(query)) return 1;
  return code.includes(query) ? 5 : NO_MATCH;
}

function rankOfName(name: string, query: string): number {
  if (name === query) return 0;
  if (!name.includes(query)) return NO_MATCH;
  return name.split(/[\s:-]+/).some((word) => word.startsWith(query)) ? 2 : 4;
}
