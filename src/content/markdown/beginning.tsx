import { createContext, type ReactNode } from 'react';
import { type LexOptions, lexMarkdown, type Token, type Tokens } from '#/core/text/markdown';
import { useWindowSize } from '#/platform/windowSize';
import { decodeEntities } from './pen';

/** No line of text is lower, and no letter that fills one narrower. */
const LOWEST_LINE = 18;
const NARROWEST_LETTER = 3.5;

interface Room {
  lines: number;
  /** In a line. */
  letters: number;
}

/** How much of a text there is room for, where the rest is cut off. */
export const RoomContext = createContext<Room | null>(null);

/** Spares the texts inside what nobody sees of them: they may end once they are higher than `height`. */
export function CutOff({ height, children }: { height: number | null; children: ReactNode }) {
  const { width } = useWindowSize();
  const room = height === null ? null : { lines: height / LOWEST_LINE, letters: width / NARROWEST_LETTER };
  return <RoomContext value={room}>{children}</RoomContext>;
}

/** Links may have their addresses at the end of the text. A search ends with every sign after which another begins. */
const ADDRESS = /^ {0,3}\[[^\]\n\r\u2028\u2029]+\]:/m;

/** Reads a text as far as it surely fills the room: to its end when it doesn't. */
export function lexBeginning(text: string, options: LexOptions, { lines, letters }: Room): Token[] {
  for (let length = Math.ceil(lines * letters); length * 1.5 < text.length; length *= 2) {
    const lineEnd = text.lastIndexOf('\n', length);
    const end = lineEnd > length / 2 ? lineEnd : length;
    if (ADDRESS.test(text.slice(end))) break;
    const tokens = lexMarkdown(text.slice(0, end), options);
    if (countLines(tokens, letters) > lines) return tokens;
  }
  return lexMarkdown(text, options);
}

function countLines(tokens: Token[], letters: number): number {
  const lines = decodeEntities(tokens.map(drawn).join('\n')).split('\n');
  return lines.reduce((sum, line) => sum + Math.ceil(line.replace(UNSEEN, '').length / letters), 0);
}

/** Blanks may hang over a line's end, and the others have no width at all. */
const UNSEEN = /[\s\p{Cf}\p{M}]+/gu;

/** What can be seen of a token, roughly. */
function drawn(token: Token): string {
  switch (token.type) {
    case 'br':
      return '\n';
    case 'space':
    case 'def':
    case 'hr':
      return '';
    case 'list':
      return (token as Tokens.List).items.map(({ tokens }) => tokens.map(drawn).join('\n')).join('\n');
    case 'blockquote':
      return (token.tokens ?? []).map(drawn).join('\n');
    case 'table':
      return (token as Tokens.Table).rows.map(() => '|').join('\n');
  }
  const { type, tokens, text } = token as Tokens.Generic;
  // Long lines of code scroll sideways.
  if (type === 'code') return text.replace(/.+/g, '|');
  // The room around it takes as much as a letter.
  if (type === 'codespan') return `${text}|`;
  // References have no text: a long handle may stand for a short name.
  return tokens ? tokens.map(drawn).join('') : (text ?? '|');
}
