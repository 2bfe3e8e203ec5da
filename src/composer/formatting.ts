import type { Selection } from './types';

/** A text with the cursor or the selected part in it. */
export interface Edited {
  text: string;
  selection: Selection;
}

export function cursorAt(position: number): Selection {
  return { start: position, end: position };
}

/** Where the cursor stands once typing has changed a text. */
export function cursorAfter(before: string, { start, end }: Selection, after: string): number {
  const deletedAhead =
    start === end && after.length < before.length && after.startsWith(before.slice(0, start));
  if (deletedAhead) return start;
  const rest = before.slice(end);
  return after.endsWith(rest) ? after.length - rest.length : after.length;
}

/** With the cursor at its end. */
export function wholeText(text: string): Edited {
  return { text, selection: cursorAt(text.length) };
}

/** Puts a piece in place of the selected part. */
export function insertAt(text: string, { start, end }: Selection, piece: string): Edited {
  return { text: text.slice(0, start) + piece + text.slice(end), selection: cursorAt(start + piece.length) };
}

export type Format =
  'bold' | 'italic' | 'strike' | 'code' | 'codeblock' | 'link' | 'bullets' | 'numbers' | 'quote';

const AROUND: { [Kind in Format]?: [before: string, after: string] } = {
  bold: ['**', '**'],
  italic: ['_', '_'],
  strike: ['~~', '~~'],
  code: ['`', '`'],
  codeblock: ['```\n', '\n```'],
};

/** Writes the Markdown of a format around the selected part, or before each of its lines. */
export function applyFormat(text: string, selection: Selection, format: Format): Edited {
  const around = AROUND[format];
  if (around) return wrap(text, selection, around);
  return format === 'link' ? link(text, selection) : prefixLines(text, selection, format);
}

function wrap(text: string, { start, end }: Selection, [before, after]: [string, string]): Edited {
  return {
    text: text.slice(0, start) + before + text.slice(start, end) + after + text.slice(end),
    selection: { start: start + before.length, end: end + before.length },
  };
}

const ADDRESS = 'https://';

/** Selects the address, ready to be typed over. */
function link(text: string, selection: Selection): Edited {
  const label = text.slice(selection.start, selection.end) || 'text';
  const from = selection.start + label.length + '[]('.length;
  return {
    text: insertAt(text, selection, `[${label}](${ADDRESS})`).text,
    selection: { start: from, end: from + ADDRESS.length },
  };
}

function prefixLines(text: string, selection: Selection, format: Format): Edited {
  const start = text.slice(0, selection.start).lastIndexOf('\n') + 1;
  const lineEnd = text.indexOf('\n', selection.end);
  const end = lineEnd < 0 ? text.length : lineEnd;
  const lines = text.slice(start, end).split('\n');
  return insertAt(
    text,
    { start, end },
    lines.map((line, index) => linePrefix(format, index) + line).join('\n'),
  );
}

function linePrefix(format: Format, index: number): string {
  if (format === 'numbers') return `${index + 1}. `;
  return format === 'quote' ? '> ' : '- ';
}
