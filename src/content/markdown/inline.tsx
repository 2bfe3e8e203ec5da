/*
 * Turns inline tokens into strings and nested text elements. Each token goes through one switch,
 * and a run with children sends them back through the same drawing, so bold words inside a link
 * keep both looks. References and links to people are handed to the chips; other links, and
 * images, become pressable text that asks the handlers first and the browser second.
 */
import type { ReactNode } from 'react';
import { type StyleProp, Text, type TextStyle } from 'react-native';
import type { ReferenceToken, Token, Tokens } from '#/core/text/markdown';
import { openInApp } from '#/platform/browser';
import { PressableText } from '#/ui/pressable';
import { drawPerson, drawReference, memberOf, SPACE } from './chips';
import { decodeEntities, drawEach, type Pen } from './pen';

/** The runs of a line of text, to stand inside the text of their block. */
export function drawInline(tokens: Token[] | undefined, pen: Pen): ReactNode {
  return drawEach(tokens ?? [], (token) => drawRun(token, pen));
}

function drawRun(token: Token, pen: Pen): ReactNode {
  const { styles } = pen;
  switch (token.type) {
    case 'checkbox':
      // The list draws the checkbox, in place of the item's marker.
      return null;
    case 'br':
      return '\n';
    case 'strong':
      return styledRun(token, pen, styles.strong);
    case 'em':
      return styledRun(token, pen, styles.emphasis);
    case 'del':
      return styledRun(token, pen, styles.struck);
    case 'codespan':
      return (
        <Text style={[styles.inlineCode, { fontSize: 13 * pen.codeScale }]}>
          {`${SPACE}${decodeEntities(token.text)}${SPACE}`}
        </Text>
      );
    case 'link': {
      const handle = memberOf(token.href);
      // Null means an ordinary link. An empty handle is a member link that names no person, so the
      // next line draws just its words, with nothing to press.
      if (handle === null) return drawLink(token.href, nested(token, pen), pen);
      return handle ? drawPerson(handle, pen) : nested(token, pen);
    }
    case 'image':
      return drawLink(token.href, decodeEntities(token.text || token.href), pen);
    case 'mention':
    case 'roomMention':
    case 'roomAll':
    case 'customEmoji':
      return drawReference(token as ReferenceToken, pen);
    default: {
      const { tokens, text, raw } = token as Tokens.Generic;
      // Children go first, as they carry the styles within the run; a leaf falls back to its
      // source when it has no text.
      return tokens ? nested(token, pen) : decodeEntities(text ?? raw);
    }
  }
}

function styledRun(token: Token, pen: Pen, style: StyleProp<TextStyle>): ReactNode {
  return <Text style={style}>{nested(token, pen)}</Text>;
}

function nested(token: Token, pen: Pen): ReactNode {
  return drawInline((token as Tokens.Generic).tokens, pen);
}

function drawLink(href: string, content: ReactNode, { styles, handlers }: Pen): ReactNode {
  const open = () => {
    // Decoded before anyone gets it: "?a=1&amp;b=2" has to reach the handler and the browser as
    // "?a=1&b=2".
    const address = decodeEntities(href);
    // Nothing but `true` keeps the browser out: false, undefined or a missing handler opens the
    // address.
    if (handlers.onLink?.(address) !== true) openInApp(address);
  };
  return (
    <PressableText role="link" onPress={open} style={styles.link}>
      {content}
    </PressableText>
  );
}
