import { readJson, writeJson } from '#/core/session/preferences';

const RECENT = 'search.recent';
const MOST_RECENT = 6;

/** "from:@ana ferry" asks for messages by @ana. */
export function parseSearch(text: string): { from?: string; text: string } {
  const [prefix, from] = /^from:@?([\w-]+)\s*/i.exec(text) ?? [];
  if (!prefix || !from) return { text: text.trim() };
  return { from: from.toLowerCase(), text: text.slice(prefix.length).trim() };
}

/** The query for messages by one person only. If it names an author already, it stays as it is. */
export function queryFrom(handle: string, query: string): string {
  return /^from:/i.test(query) ? query : `from:${handle} ${query}`;
}

interface Snippet {
  before: string;
  match: string;
  after: string;
}

/** The part of a message's text around what was searched for, or its beginning. */
export function snippetOf(text: string, query: string): Snippet {
  const at = query ? text.toLowerCase().indexOf(query.toLowerCase()) : -1;
  if (at < 0) return { before: text.slice(0, 110), match: '', after: '' };
  const start = Math.max(0, at - 30);
  const end = at + query.length;
  return {
    before: (start > 0 ? '…' : '') + text.slice(start, at),
    match: text.slice(at, end),
    after: text.slice(end, at + 80),
  };
}

/** Newest first. */
export function recentQueries(): string[] {
  const { items } = readJson<{ items: unknown }>(RECENT, { items: [] });
  return Array.isArray(items) ? items.filter((item): item is string => typeof item === 'string') : [];
}

export function rememberQuery(query: string): void {
  const others = recentQueries().filter((other) => other !== query);
  writeJson(RECENT, { items: [query, ...others].slice(0, MOST_RECENT) });
}
