import { View } from 'react-native';
import { MarkdownHandlersProvider } from '#/content/markdown/handlers';
import { Markdown } from '#/content/markdown/markdown';
import type { KnowledgePageRow } from '#/core/records/knowledge';
import { Gradually } from '#/ui/gradually';
import { type Piece, piecesOf } from '../text/pieces';
import { linkDestination, linkWikiLinks } from '../text/wikiLinks';

interface PageBodyProps {
  markdown: string;
  /** The pages that wiki links in the text may lead to. */
  pages: readonly Pick<KnowledgePageRow, 'slug' | 'title'>[];
  onOpenSlug: (slug: string) => void;
  /** Makes the page that a link names and nobody has written. Without it such links do nothing. */
  onNewPage?: (title: string) => void;
}

/** The text of a page or a bio, with wiki links that work. */
export function PageBody({ markdown, pages, onOpenSlug, onNewPage }: PageBodyProps) {
  const text = linkWikiLinks(markdown, pages);
  const onLink = (href: string) => {
    const destination = linkDestination(href);
    if (destination?.kind === 'page') onOpenSlug(destination.slug);
    if (destination?.kind === 'new') onNewPage?.(destination.title);
    return destination?.kind === 'page' || destination?.kind === 'new';
  };
  return (
    <MarkdownHandlersProvider value={{ onLink }}>
      <LongMarkdown text={text} />
    </MarkdownHandlersProvider>
  );
}

/** Markdown of any length. */
export function LongMarkdown({ text }: { text: string }) {
  return (
    <View>
      <Gradually parts={piecesOf(text)} draw={(piece) => <MarkdownPiece piece={piece} />} />
    </View>
  );
}

/** One piece of a long text, as far from the one before as it would be in one text. */
export function MarkdownPiece({ piece: { text, after } }: { piece: Piece }) {
  return (
    <View style={{ marginTop: after === 'item' ? 3 : after ? 12 : 0 }}>
      <Markdown text={text} />
    </View>
  );
}
