import { createElement, Fragment, type ReactNode } from 'react';
import type { TextStyle } from 'react-native';
import { unbroken } from '#/platform/unbroken';
import type { useOfferedHold } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { type Colours, fonts, radius, type } from '#/ui/tokens';
import type { MarkdownHandlers } from './handlers';

/** What drawing a text hands down to everything nested in it. */
export interface Pen {
  colours: Colours;
  styles: ReturnType<typeof useMarkdownStyles>;
  handlers: MarkdownHandlers;
  /** The style of running text, without its colour. */
  text: TextStyle;
  /** The colour of running text: a muted one in quotes. */
  ink: string;
  /** How much larger than usual code is. */
  codeScale: number;
  /** Offers screen readers what holding the message does. */
  held: ReturnType<typeof useOfferedHold>;
  selectable: boolean;
}

/** Draws each part of a text. Parts never change places, so each goes by its position. */
export function drawEach<T>(parts: readonly T[], draw: (part: T, index: number) => ReactNode): ReactNode {
  return parts.map((part, key) => createElement(Fragment, { key }, draw(part, key)));
}

/**
 * Decodes the five entities that writers need, which the Markdown reader leaves alone. "&amp;" comes last:
 * "&amp;lt;" is "&lt;".
 */
export function decodeEntities(text: string): string {
  if (!text.includes('&')) return text;
  return text
    .replaceAll('&lt;', '<')
    .replaceAll('&gt;', '>')
    .replaceAll('&quot;', '"')
    .replaceAll('&#39;', "'")
    .replaceAll('&amp;', '&');
}

export const useMarkdownStyles = createStyles((c) => ({
  // Around blocks.
  first: { marginTop: 0 },
  below: { marginTop: 6 },
  last: { marginBottom: 0 },
  above: { marginBottom: 6 },

  heading: { fontWeight: '600', color: c.textStrong, marginTop: 12, marginBottom: 4 },
  quote: { borderLeftWidth: 2, borderLeftColor: c.lineStrong, paddingLeft: 12 },
  rule: { height: 1, backgroundColor: c.line },

  list: { gap: 3 },
  item: { flexDirection: 'row', gap: 6, paddingLeft: 4 },
  itemBody: { flex: 1, minWidth: 0 },
  bullet: { minWidth: 12, color: c.textFaint },
  number: { ...type.meta, minWidth: 18, color: c.textFaint },

  codeBlock: {
    borderWidth: 1,
    borderRadius: radius.md,
    borderColor: c.codeBlockLine,
    backgroundColor: c.codeBlockBg,
    overflow: 'hidden',
  },
  codeLabel: {
    fontFamily: fonts.sans,
    fontSize: 11,
    paddingTop: 8,
    paddingHorizontal: 14,
    color: c.codeBlockText,
    opacity: 0.6,
  },
  codeArea: { paddingVertical: 12, paddingHorizontal: 14 },
  code: { color: c.codeBlockText },

  table: {
    marginRight: -16,
    borderWidth: 1,
    borderRadius: radius.md,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
    overflow: 'hidden',
  },
  // The lines of a narrow table reach across the box too.
  rows: { flexGrow: 1 },
  row: { flexDirection: 'row' },
  rowLine: { borderBottomWidth: 1, borderBottomColor: c.lineFaint },
  headerRow: { backgroundColor: c.surfaceSunken, borderBottomWidth: 1, borderBottomColor: c.line },
  cell: { minWidth: 90, maxWidth: 260, paddingVertical: 7, paddingHorizontal: 12 },
  headerCell: { ...type.label, color: c.textFaint },
  bodyCell: { ...type.small, fontSize: 13.5, fontWeight: '400' },
  firstCell: { fontWeight: '600', color: c.textStrong },

  // Inside a line of text.
  strong: { fontWeight: '600', color: c.textStrong },
  emphasis: { fontStyle: 'italic' },
  struck: { textDecorationLine: 'line-through' },
  inlineCode: { fontFamily: fonts.mono, color: c.textStrong, backgroundColor: c.surfaceCode },
  link: { color: c.textLink, textDecorationLine: 'underline', textDecorationColor: c.lineStrong },

  chip: { fontWeight: '500' },
  person: { color: c.mentionPersonText, backgroundColor: c.mentionPersonBg },
  agent: { color: c.mentionAgentText, backgroundColor: c.mentionAgentBg, ...unbroken },
  me: { color: c.mentionMeText, backgroundColor: c.mentionMeBg },
  everyone: { color: c.warningText, backgroundColor: c.warningSoft },
  room: { color: c.textStrong, backgroundColor: c.mentionBg },
  roomSign: { color: c.textMuted },
  agentMark: { width: 18, height: 13, paddingLeft: 3, paddingRight: 2, transform: [{ translateY: 2 }] },
  emoji: { width: 20, height: 18, transform: [{ translateY: 3 }] },
  // Taken out of the line's layout: browsers would align the box by its top otherwise.
  emojiPicture: { position: 'absolute', left: 1, width: 18, height: 18 },
}));
