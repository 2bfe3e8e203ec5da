import { createContext, type ReactNode } from 'react';
import { type LexOptions, lexMarkdown, type Token, type Tokens } from '#/core/text/markdown';
import { useWindowSize } from '#/platform/windowSize';
import { decodeEntities } from './pen';

/** No line of text is lower, nor a rule with the space around it. No letter that fills a line is narrower. */
const LOWEST_LINE = 12;
const NARROWEST_LETTER = 3.5;

interface Room {
  lines: number;
  /** In a line. */
  letters: number;
}

/** How much of a text there is room for, where the rest is cut off. */
export const RoomContext = createContext<Room | null>(null);

/** Nothing below `height` can be seen, so long texts inside are read and drawn only about that far. */
export function CutOff({ height, children }: { height: number | null; children: ReactNode }) {
  const { width } = useWindowSize();
  const room = height === null ? null : { lines: height / LOWEST_LINE, letters: width / NARROWEST_LETTER };
  return <RoomContext value={room}>{children}</RoomContext>;
}

/** Addresses of links may stand below the text, as "[1]: https://…". A title after one is never drawn. */
const ADDRESS =
  /^ {0,3}\[[^\s[\]\\][^\n[\]\\]*\]: *(\n *)?(<[^\s<>\\]+>|([^\s()<>\\]|\([^\s()\\]*\))+)(?= *$| +["'(])/gm;

/** "[INFO]: started" is a line of a log. */
const isAddress = (found: string) => /\]:\s*\S*([/:#]|\.\w)/.test(found);

/** An address that is cut off, as in "[here](https://…", would show with all its letters. */
const CUT_ADDRESS = /^\]\((?![^\s()]*\))\S*$/;

function withoutCutAddress(beginning: string): string {
  const last = beginning.lastIndexOf('](');
  return last >= 0 && CUT_ADDRESS.test(beginning.slice(last)) ? beginning.slice(0, last) : beginning;
}

/** Reads only as much of a text as surely fills the room, or all of a shorter one. */
export function lexBeginning(text: string, options: LexOptions, { lines, letters }: Room): Token[] {
  let addresses: string | undefined;
  // The letters that fill the room may stand in hundreds of short items, rows or tables, slow to draw.
  const firstLines = text.split('\n', 3 * lines).join('\n').length;
  const start = Math.min(firstLines, Math.ceil(lines * letters));
  for (let length = start; length * 1.5 < text.length; length *= 2) {
    addresses ??= text.match(ADDRESS)?.filter(isAddress).join('\n') ?? '';
    const lineEnd = text.lastIndexOf('\n', length);
    const end = lineEnd > length / 2 ? lineEnd : length;
    const beginning = withoutCutAddress(text.slice(0, end));
    const tokens = lexMarkdown(beginning, options, addresses).filter(({ type }) => type !== 'def');
    if (countLines(tokens, letters) > lines) return tokens;
  }
  return lexMarkdown(text, options);
}

/** Each block and each item of a list takes a line at least, even an empty one. */
function countLines(blocks: Token[], letters: number): number {
  return blocks.reduce((sum, block) => sum + linesOf(block, letters), 0);
}

function linesOf(block: Token, letters: number): number {
  switch (block.type) {
    case 'space':
    case 'def':
    case 'checkbox':
      return 0;
    case 'list':
      return (block as Tokens.List).items.reduce(
        (sum, { tokens }) => sum + Math.max(1, countLines(tokens, letters)),
        0,
      );
    case 'blockquote':
      return Math.max(1, countLines(block.tokens ?? [], letters));
    case 'table':
      return 1 + (block as Tokens.Table).rows.length;
  }
  const lines = decodeEntities(drawn(block)).split('\n');
  return lines.reduce(
    (sum, line) => sum + Math.max(1, Math.ceil(line.replace(UNSEEN, '').length / letters)),
    0,
  );
}

/** What fills no line: blanks may hang over its end, and marks and invisible signs have no width. */
const UNSEEN = /[\s\p{Cf}\p{M}]+/gu;

/** What can be seen of a text, roughly. */
function drawn(token: Token): string {
  if (token.type === 'br') return '\n';
  const { type, tokens, text } = token as Tokens.Generic;
  // Long lines of code scroll sideways.
  if (type === 'code') return text.replace(/.+/g, '|');
  // The space around inline code takes as much as a letter.
  if (type === 'codespan') return `${text}|`;
  // Mentions have no text here and count as one letter: a long handle may stand for a short name.
  return tokens ? tokens.map(drawn).join('') : (text ?? '|');
}
