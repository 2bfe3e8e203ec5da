/*
 * Turns the picker's emoji into one flat list of heads and rows, cut to a given number of columns.
 * A query leads to a single section of search matches; without one, the tabs' sections follow each
 * other in the order of the tab table. Both ways share the helper that cuts items into rows.
 * Nothing is kept here between calls, but the frequent section reads the stored usage anew each
 * time.
 */
import type { IconName } from '../icon';
import { type EmojiGroup, type EmojiItem, findEmoji } from './emojiIndex';
import { searchEmoji } from './search';
import { frequentEmoji, WORK_EMOJI } from './usage';

export type TabKey = EmojiGroup | 'frequent';

export const TABS: readonly { key: TabKey; icon: IconName; label: string }[] = [
  { key: 'frequent', icon: 'clock', label: 'Frequently used' },
  { key: 'custom', icon: 'sparkle', label: 'Workspace emoji' },
  { key: 'people', icon: 'smile', label: 'Smileys & people' },
  { key: 'nature', icon: 'flag', label: 'Animals & nature' },
  { key: 'food', icon: 'tag', label: 'Food & drink' },
  { key: 'travel', icon: 'laptop', label: 'Travel & places' },
  { key: 'activities', icon: 'party-popper', label: 'Activities' },
  { key: 'objects', icon: 'image', label: 'Objects' },
  { key: 'symbols', icon: 'hash', label: 'Symbols' },
  { key: 'flags', icon: 'flag', label: 'Flags' },
];

/** The picker's list is flat, so that it draws only two kinds of entry and reuses their views. */
export type Entry = HeadEntry | RowEntry;

interface HeadEntry {
  kind: 'head';
  key: TabKey | 'results';
  label: string;
  /** The tab that the entry belongs to. */
  group: TabKey;
}

interface RowEntry {
  kind: 'row';
  /**
   * Ends in a number, so it can't clash with the key of a head.
   */
  key: string;
  items: EmojiItem[];
  group: TabKey;
}

const MOST_MATCHES = 160;

export function columnsFor(windowWidth: number): number {
  // Sets 32 aside and gives each column 46, but never goes below seven columns: a width of 390
  // gives floor(358 / 46) = 7, a width of 800 gives 16.
  return Math.max(7, Math.floor((windowWidth - 32) / 46));
}

/** What fits the query or, without one, everything by category. `own` are the workspace's emoji. */
export function listEntries(index: EmojiItem[], own: EmojiItem[], query: string, columns: number): Entry[] {
  // The workspace's emoji go in front because the search keeps the given order among equal ranks.
  return query.trim() ? matches([...own, ...index], query, columns) : sections(index, own, columns);
}

function matches(items: EmojiItem[], query: string, columns: number): Entry[] {
  const found = searchEmoji(items, query, MOST_MATCHES);
  const label = found.length > 0 ? 'Results' : 'No emoji match';
  return [
    { kind: 'head', key: 'results', label, group: 'frequent' },
    ...rows(found, 'r', 'frequent', columns),
  ];
}

function sections(index: EmojiItem[], own: EmojiItem[], columns: number): Entry[] {
  return TABS.flatMap(({ key, label }): Entry[] => {
    const items = sectionItems(key, index, own, columns);
    // The workspace's section always has its head, which is where emoji are added.
    if (items.length === 0 && key !== 'custom') return [];
    return [{ kind: 'head', key, label, group: key }, ...rows(items, key, key, columns)];
  });
}

function sectionItems(key: TabKey, index: EmojiItem[], own: EmojiItem[], columns: number): EmojiItem[] {
  // Two full rows at most, so 8 columns ask for 16.
  if (key === 'frequent') return frequentItems(own, columns * 2);
  return key === 'custom' ? own : index.filter((item) => item.group === key);
}

function frequentItems(own: EmojiItem[], most: number): EmojiItem[] {
  // The set keeps the first place of a repeated emoji, so the person's own come first and the work
  // emoji only fill up.
  const texts = new Set([...frequentEmoji(most), ...WORK_EMOJI]);
  return [...texts].slice(0, most).flatMap((text) => {
    // An emoji that is no longer found, such as one taken out of the workspace, becomes an empty
    // list and drops out. The cut came before, so the section may then be shorter than `most`.
    const item = text.startsWith(':') ? own.find(({ emoji }) => emoji === text) : findEmoji(text);
    return item ?? [];
  });
}

function rows(items: EmojiItem[], prefix: string, group: TabKey, columns: number): RowEntry[] {
  return Array.from({ length: Math.ceil(items.length / columns) }, (_, row) => {
    // 20 items in 8 columns give rows that start at 0, 8 and 16, the last with 4 items. The prefix
    // keeps rows of different sections apart.
    const start = row * columns;
    return { kind: 'row', key: `${prefix}${start}`, items: items.slice(start, start + columns), group };
  });
}
