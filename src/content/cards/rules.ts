import type { BotCardRecord } from '#/core/records/blocks';
import { text } from '#/core/records/check';
import type { Todo } from '#/core/records/work';

/** Whether the card has any part that only the compact layout shows. */
export function isCompactCard(card: BotCardRecord): boolean {
  return Boolean(
    card.eyebrow || card.state || card.meta?.length || card.body || card.items?.length || card.code,
  );
}

/** Whether a relay's card may open this address. */
export function isSafeUrl(value: unknown): value is string {
  return /^https?:\/\/\S+$/i.test(text(value)?.trim() ?? '');
}

type Lists = 'fields' | 'links' | 'meta' | 'items';

export type CleanCard = Omit<BotCardRecord, Lists> & Required<Pick<BotCardRecord, Lists>>;

/**
 * Leaves out what is malformed in a relay's card, and what is too much for a message. Throws if something
 * else stands in place of a list: such a card isn't drawn at all.
 */
export function cleanCard(card: BotCardRecord): CleanCard {
  return {
    ...card,
    url: safe(card.url),
    fields: first(10, card.fields, (field) => isText(field?.title) && isText(field.value)),
    links: first(5, card.links, (link) => isText(link?.label) && isSafeUrl(link.url)),
    meta: first(8, card.meta, (entry) => isText(entry?.text)),
    items: first(10, card.items, (item) => isText(item?.text)).map((item) => ({
      ...item,
      url: safe(item.url),
    })),
    state: isText(card.state?.label) ? card.state : undefined,
    body: text(card.body),
    code: text(card.code),
  };
}

const isText = (value: unknown) => typeof value === 'string';
const safe = (url: unknown) => (isSafeUrl(url) ? url : undefined);

function first<T>(most: number, list: T[] | null | undefined, passes: (item: T) => boolean): T[] {
  return (list ?? []).filter(passes).slice(0, most);
}

/** Puts short things beside one another in pairs. A long one has its row for itself. */
export function inPairs<T extends { short?: boolean }>(fields: readonly T[]): T[][] {
  const rows: T[][] = [];
  let half: T[] | undefined;
  for (const field of fields) {
    if (field.short && half) {
      half.push(field);
      half = undefined;
    } else {
      const row = [field];
      rows.push(row);
      half = field.short ? row : undefined;
    }
  }
  return rows;
}

/** "Ana", "Ana and Ben", "Ana and 2 others" */
export function namesOf(ids: readonly string[], nameOf: (id: string) => string): string {
  const [first, ...others] = ids;
  if (first !== undefined && others.length > 1) return `${nameOf(first)} and ${others.length} others`;
  return ids.map(nameOf).join(' and ');
}

/** What a toast about a new task adds when others see the task too. */
export function seenBy(task: Pick<Todo, 'visibility'>): string {
  return task.visibility === 'project' ? ' Everyone in its project can see it.' : '';
}
