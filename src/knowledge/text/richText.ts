import { withoutCode } from './wikiLinks';

/** What an editor that shows text as it will look would lose. */
const ONLY_MARKDOWN = [
  /** A table. */
  /^\|.*\|\s*\n\s*\|?\s*:?-{3,}/m,
  /** An image. */
  /!\[[^\]]*\]\(/,
  /** HTML, but for underlined text. */
  /<(?!\/?u>)[a-z!/][^>]*>/i,
  /** A task in a list. */
  /^[-*+] \[[ x]\]\s/im,
  /** A small heading. */
  /^#{5,6}\s/m,
  /** A footnote. */
  /^\[\^[^\]]+\]:/m,
];

/** Whether a page can be edited as it looks, without Markdown, and lose nothing. */
export function richEditable(markdown: string): boolean {
  const prose = withoutCode(markdown);
  return !ONLY_MARKDOWN.some((pattern) => pattern.test(prose));
}

/** Brings back the wiki links that an editor without Markdown escapes when it saves. */
export function unescapeWikiLinks(markdown: string): string {
  return markdown.replace(
    /\\\[\\\[(.+?)\\\]\\\]/g,
    (_, link: string) => `[[${link.replaceAll('\\|', '|')}]]`,
  );
}
