/*
 * Renders the blocks that are made of words, from headings and quotes to lists, facts and states.
 * TEXT_KINDS maps each block type to its component, with callouts, code and steps imported.
 * Running text goes through Markdown, while headings, labels and sources are plain Text, so markup
 * in those shows as it was typed. A section hands its `blockId` and `ctx` on to its accessory,
 * which so works as an element of that block.
 */
import { Text, View } from 'react-native';
import { useWorkspaceValue } from '#/core/workspace/context';
import { inOrder } from '#/ui/inOrder';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { Markdown } from '../../markdown/markdown';
import { ElementView } from '../elements/elementView';
import { memberName } from '../people';
import { StatusPill } from '../pieces';
import type { BlockKinds, BlockProps } from '../types';
import { Callout } from './callout';
import { Code } from './code';
import { Steps } from './steps';

function Header({ block }: BlockProps<'header'>) {
  return (
    <Text role="heading" aria-level={3} style={useStyles().header}>
      {block.text}
    </Text>
  );
}

function Section({ block, blockId, ctx }: BlockProps<'section'>) {
  const styles = useStyles();
  const { text, fields, accessory } = block;
  return (
    <View style={styles.section}>
      {text ? <Markdown text={text} /> : null}
      {fields ? (
        <View style={styles.fields}>
          {inOrder(fields, ({ label, value }) => (
            <View style={styles.field}>
              <Text style={styles.faint}>{label}</Text>
              <Markdown size="small" text={value} />
            </View>
          ))}
        </View>
      ) : null}
      {accessory ? <ElementView element={accessory} blockId={blockId} ctx={ctx} /> : null}
    </View>
  );
}

function Context({ block }: BlockProps<'context'>) {
  // Names need the workspace, so the words are put together inside the selector. An element that
  // is neither a person nor text becomes an empty string.
  const words = useWorkspaceValue((workspace) =>
    block.elements.map((element) => {
      if (element.type === 'person') return memberName(workspace, element.member);
      return element.type === 'text' ? element.text : '';
    }),
  );
  // Empty words go before the join, so that no stray dots appear: 'build', '' and 'main' give
  // "build · main".
  return <Text style={useStyles().faint}>{words.filter(Boolean).join(' · ')}</Text>;
}

function Divider() {
  return <View style={useStyles().divider} />;
}

function Quote({ block }: BlockProps<'quote'>) {
  const styles = useStyles();
  return (
    <View style={styles.quote}>
      <Markdown text={block.text} />
      {block.cite ? <Text style={styles.faint}>{block.cite}</Text> : null}
    </View>
  );
}

function List({ block: { items, style } }: BlockProps<'list'>) {
  const styles = useStyles();
  // Any style but 'number' gives bullets, with a marker 18 wide. A numbered list adds 9 for each
  // digit of its length beyond the first: 9 items give 18, 12 give 27 and 120 give 36. `place`
  // counts from 0, hence the + 1 in the marker.
  const isNumbered = style === 'number';
  // All numbers of the list get the width that the longest one needs.
  const width = 18 + (isNumbered ? 9 * (String(items.length).length - 1) : 0);
  return (
    <View style={styles.list}>
      {inOrder(items, (item, place) => (
        <View style={styles.row}>
          <Text style={[styles.marker, { width }]}>{isNumbered ? `${place + 1}.` : '•'}</Text>
          <View style={styles.rest}>
            <Markdown text={item} />
          </View>
        </View>
      ))}
    </View>
  );
}

function Facts({ block }: BlockProps<'facts'>) {
  const styles = useStyles();
  // Every label is 110 wide, so the values line up as a column, and a long value wraps within its
  // own part of the row.
  return (
    <View style={styles.facts}>
      {inOrder(block.facts, ({ label, value }) => (
        <View style={[styles.row, styles.fact]}>
          <Text style={[styles.faint, styles.factLabel]}>{label}</Text>
          <View style={styles.rest}>
            <Markdown size="small" text={value} />
          </View>
        </View>
      ))}
    </View>
  );
}

function Status({ block }: BlockProps<'status'>) {
  // An item is spread as the props of StatusPill, so its fields have to be called `label` and
  // `tone` to have an effect.
  return (
    <View style={useStyles().pills}>
      {inOrder(block.items, (item) => (
        <StatusPill {...item} />
      ))}
    </View>
  );
}

export const TEXT_KINDS: BlockKinds<
  | 'header'
  | 'section'
  | 'context'
  | 'divider'
  | 'callout'
  | 'quote'
  | 'code'
  | 'list'
  | 'facts'
  | 'status'
  | 'steps'
> = {
  header: Header,
  section: Section,
  context: Context,
  divider: Divider,
  callout: Callout,
  quote: Quote,
  code: Code,
  list: List,
  facts: Facts,
  status: Status,
  steps: Steps,
};

/**
 * The fields have a `rowGap` and no `gap`: a gap between two fields of 49.9% would exceed the row
 * and push the second one down. The space between the columns comes from `paddingRight` inside
 * each field.
 */
const useStyles = createStyles((c) => ({
  header: { fontFamily: fonts.sans, fontSize: 16, lineHeight: 22, fontWeight: '700', color: c.textStrong },
  faint: { ...type.small, color: c.textFaint },
  section: { gap: 8 },
  fields: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8 },
  // Two halves can come to a hair more than the whole, and would then stand below each other.
  field: { width: '49.9%', paddingRight: 8 },
  divider: { height: 1, backgroundColor: c.line },
  quote: { paddingLeft: 12, borderLeftWidth: 3, borderLeftColor: c.lineStrong },
  list: { gap: 2 },
  row: { flexDirection: 'row' },
  rest: { flex: 1 },
  marker: { fontFamily: fonts.sans, fontSize: 15.5, lineHeight: 23, color: c.textMuted },
  facts: { gap: 4 },
  fact: { gap: 12, alignItems: 'baseline' },
  factLabel: { width: 110 },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
}));
