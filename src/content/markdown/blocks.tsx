/*
 * Turns a list of block tokens into native views, and calls itself for blocks that hold other
 * blocks. Headings are drawn at once; the rest goes, with its margins, to a switch on the token's
 * type, which hands running text to the inline drawing, and code and tables to their own
 * components. Quotes and list items come back through the same entry point, so first and last are
 * worked out afresh at each level. Styles, colours and handlers travel down in the pen, which a
 * quote copies with changes.
 */
import type { ReactNode } from 'react';
import { type StyleProp, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import type { Token, Tokens } from '#/core/text/markdown';
import { fonts } from '#/ui/tokens';
import { CodeBlock } from './codeBlock';
import { drawInline } from './inline';
import { decodeEntities, drawEach, type Pen } from './pen';
import { Table } from './table';

/** The blocks of a text, one below the other. */
export function drawBlocks(tokens: Token[], pen: Pen): ReactNode {
  // These go before positions are counted: a blank line at the end would otherwise count as the
  // last block, and the real last one would keep its bottom margin.
  const blocks = tokens.filter(({ type }) => type !== 'space' && type !== 'checkbox');
  return drawEach(blocks, (token, index) => {
    const first = index === 0;
    const last = index === blocks.length - 1;
    const { styles } = pen;
    if (token.type === 'heading') {
      return (
        <Text {...pen.held} style={[pen.text, styles.heading, first && styles.first]}>
          {drawInline(token.tokens, pen)}
        </Text>
      );
    }
    return drawBlock(token, pen, [first ? styles.first : styles.below, last ? styles.last : styles.above]);
  });
}

function drawBlock(token: Token, pen: Pen, margins: StyleProp<ViewStyle>): ReactNode {
  const { styles, colours } = pen;
  switch (token.type) {
    case 'def':
      return null;
    case 'paragraph':
    case 'text':
      // A text token without children is passed on as its own single run, so its words still get
      // drawn.
      return (
        <Text
          {...pen.held}
          selectable={pen.selectable}
          style={[pen.text, { color: pen.ink }, margins as TextStyle]}
        >
          {drawInline(token.tokens ?? [token], pen)}
        </Text>
      );
    case 'code':
      return <CodeBlock code={token.text} info={token.lang} scale={pen.codeScale} style={margins} />;
    case 'blockquote': {
      const text: TextStyle = { ...pen.text, fontFamily: fonts.serif, fontStyle: 'italic' };
      return (
        <View style={[styles.quote, margins]}>
          {drawBlocks(token.tokens ?? [], { ...pen, text, ink: colours.textMuted })}
        </View>
      );
    }
    case 'list':
      return <View style={[styles.list, margins]}>{drawItems(token as Tokens.List, pen)}</View>;
    case 'table':
      return (
        <View style={[styles.table, margins]}>
          {/* Lists reuse a message's row for the next message: another table scrolls and measures anew. */}
          <Table key={token.raw} table={token as Tokens.Table} pen={pen} />
        </View>
      );
    case 'hr':
      return <View style={[styles.rule, margins]} />;
  }
  // A type without a case above shows its source instead of vanishing.
  const source = token.type === 'html' ? decodeEntities(token.text) : token.raw;
  return (
    <Text {...pen.held} style={[pen.text, { color: pen.ink }, margins as TextStyle]}>
      {source}
    </Text>
  );
}

function drawItems({ ordered, start, items }: Tokens.List, pen: Pen): ReactNode {
  const { styles, text } = pen;
  const firstNumber = typeof start === 'number' ? start : 1;
  const look = ordered ? [styles.number, { lineHeight: text.lineHeight }] : [text, styles.bullet];
  return drawEach(items, ({ task, checked, tokens }, index) => {
    // A task's box wins over a number. Otherwise a list that starts at 3 marks its second item 3 +
    // 1, so "4.".
    const mark = task ? (checked ? '☑' : '☐') : ordered ? `${firstNumber + index}.` : '•';
    return (
      <View style={styles.item}>
        <Text style={look}>{mark}</Text>
        <View style={styles.itemBody}>{drawBlocks(tokens, pen)}</View>
      </View>
    );
  });
}
