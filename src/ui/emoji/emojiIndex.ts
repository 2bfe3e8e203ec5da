import type { CustomEmoji } from '#/core/records/workspace';
import { emojiData } from './emojiData';

export type EmojiGroup =
  'people' | 'nature' | 'food' | 'travel' | 'activities' | 'objects' | 'symbols' | 'flags' | 'custom';

export interface EmojiItem {
  /** What is written into a text: the emoji, or ":name:" for one of the workspace's own. */
  emoji: string;
  name: string;
  /** Without colons. */
  shortcodes: string[];
  keywords: string[];
  group: EmojiGroup;
  /** The forms in the five skin tones, from light to dark. */
  skins?: string[];
  /** The picture of one of the workspace's own. */
  url?: string;
}

/** By the numbers of the data's groups. Its group 2 holds parts of emoji, which nobody picks. */
const GROUPS: Partial<Record<number, EmojiGroup>> = {
  0: 'people',
  1: 'people',
  3: 'nature',
  4: 'food',
  5: 'travel',
  6: 'activities',
  7: 'objects',
  8: 'symbols',
  9: 'flags',
};

const TONES = ['1F3FB', '1F3FC', '1F3FD', '1F3FE', '1F3FF'];

/** Phones in use draw an empty box for emoji of later versions. */
const NEWEST_VERSION = 15;

interface Form {
  hexcode: string;
  emoji: string;
  version: number;
}

interface Source extends Form {
  label: string;
  group?: number;
  order?: number;
  tags?: string[];
  skins?: Form[];
}

type Shortcodes = Record<string, string | string[]>;

let index: Promise<EmojiItem[]> | undefined;
let byText = new Map<string, EmojiItem>();

/** Every standard emoji in the standard order. */
export function loadEmoji(): Promise<EmojiItem[]> {
  index ??= loadIndex().catch((error) => {
    // In a browser the data comes over the network. After a failure the next call loads it again.
    index = undefined;
    throw error;
  });
  return index;
}

async function loadIndex(): Promise<EmojiItem[]> {
  // The picker draws itself before this heavy work begins.
  await new Promise<void>((resolve) => setTimeout(resolve, 0));
  const { sources, shortcodes } = await emojiData();
  const items = buildIndex(sources, shortcodes);
  byText = new Map(items.map((item) => [plainKey(item.emoji), item]));
  return items;
}

export function buildIndex(sources: Source[], shortcodes: Shortcodes): EmojiItem[] {
  const ordered = [...sources].sort((a, b) => (a.order ?? 0) - (b.order ?? 0));
  return ordered.flatMap((source) => {
    const group = source.group === undefined ? undefined : GROUPS[source.group];
    if (!group || source.version > NEWEST_VERSION) return [];
    const item: EmojiItem = {
      emoji: usualForm(source.emoji),
      name: source.label,
      shortcodes: [shortcodes[source.hexcode] ?? []].flat(),
      keywords: source.tags ?? [],
      group,
    };
    const skins = toneForms(source);
    return [skins ? { ...item, skins } : item];
  });
}

/**
 * The data asks for the coloured form (U+FE0F) even of emoji that have no other. Keyboards don't: as a
 * reaction, such a thumb would count apart from everyone else's.
 */
function usualForm(text: string): string {
  return text.replace(/(\p{Emoji_Presentation})\uFE0F/gu, '$1');
}

/**
 * The forms in which everybody has the same skin tone, from light to dark; null unless every tone has one.
 */
function toneForms({ skins = [] }: Source): string[] | null {
  const forms = TONES.flatMap((tone) => {
    const others = TONES.filter((other) => other !== tone);
    const form = skins.find(
      ({ hexcode, version }) =>
        version <= NEWEST_VERSION &&
        hexcode.includes(tone) &&
        !others.some((other) => hexcode.includes(other)),
    );
    return form ? [form.emoji] : [];
  });
  return forms.length === TONES.length ? forms : null;
}

/** Finds nothing until the index has been loaded. */
export function findEmoji(text: string): EmojiItem | undefined {
  return byText.get(plainKey(text));
}

/** Texts differ in whether they ask for the emoji's coloured form. */
function plainKey(text: string): string {
  return text.replaceAll('\uFE0F', '');
}

/** The emoji without the skin tone it was picked in. */
export function withoutTone(text: string): string {
  for (const item of byText.values()) if (item.skins?.includes(text)) return item.emoji;
  return text;
}

export function withTone(item: EmojiItem, tone: number): string {
  return item.skins?.[tone - 1] ?? item.emoji;
}

export function customItems(emoji: CustomEmoji[]): EmojiItem[] {
  return emoji.map(({ name, url }) => ({
    emoji: `:${name}:`,
    name,
    shortcodes: [name],
    keywords: [],
    group: 'custom',
    url,
  }));
}

/** Whether the text is the code of an emoji of the workspace's own: ":party-parrot:". */
export function isCustom(text: string): boolean {
  return /^:[a-z0-9_-]{2,32}:$/.test(text);
}
