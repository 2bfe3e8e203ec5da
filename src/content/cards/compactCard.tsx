/*
 * Draws a card as a short stack of lines: a head with icon and state, the title, small facts, a
 * foldable body, listed items, the end of a log, fields and links. The card arrives cleaned, its
 * lists are always there, and an empty part takes no room. `CompactCard` sets the order and hands
 * the harder parts to `Head`, `Item` and `Excerpt`. Text with an address is opened through
 * `opening`. The only state kept here is whether the log is unfolded.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { Icon, type IconName } from '#/ui/icon';
import { inOrder } from '#/ui/inOrder';
import { PressableText } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';
import { soft } from '../blocks/palette';
import { CardTitle, opening } from './cardTitle';
import { FoldedBody, MoreButton } from './foldedBody';
import { coloursOf, RelayFrame } from './relayFrame';
import type { CleanCard } from './rules';

/** The state of something outside the workspace, such as an issue, in a few lines. */
export function CompactCard({ card }: { card: CleanCard }) {
  const styles = useStyles();
  // Fields are drawn as running text that wraps, so `short` and the pairing in rows play no part
  // here.
  const { title, eyebrow, state, meta, body, items, code, fields, links, context } = card;
  // The frame prefers the card's own tone and falls back to that of the state, then to neutral.
  // The body is keyed by its text, so a changed body starts afresh instead of keeping the fold of
  // the old one.
  return (
    <RelayFrame tone={card.tone ?? state?.tone ?? 'neutral'} gap={4}>
      {eyebrow || state ? <Head card={card} /> : null}
      {title ? (
        <View style={styles.title}>
          <CardTitle card={card} lines={2} />
        </View>
      ) : null}
      {meta.length > 0 && (
        <View style={styles.meta}>
          {inOrder(meta, (entry) => (
            <Text style={[styles.quiet, entry.code && styles.mono]}>{entry.text}</Text>
          ))}
        </View>
      )}
      {body ? (
        <View style={styles.part}>
          <FoldedBody key={body} style={styles.body}>
            {body}
          </FoldedBody>
        </View>
      ) : null}
      {items.length > 0 && (
        <View style={[styles.part, styles.items]}>
          {inOrder(items, (item) => (
            <Item {...item} />
          ))}
        </View>
      )}
      {code ? <Excerpt code={code} /> : null}
      {fields.length > 0 && (
        <View style={[styles.part, styles.fields]}>
          {inOrder(fields, (field) => (
            <Text style={styles.field}>
              <Text style={styles.fieldTitle}>{`${field.title} `}</Text>
              {field.value}
            </Text>
          ))}
        </View>
      )}
      {links.length > 0 || context ? (
        <View style={[styles.part, styles.links]}>
          {inOrder(links, ({ label, url }) => (
            <PressableText {...opening(url)} style={styles.link}>
              {label}
            </PressableText>
          ))}
          {context ? <Text style={styles.context}>{context}</Text> : null}
        </View>
      ) : null}
    </RelayFrame>
  );
}

/**
 * From the names a card may give to the icons of this app. In a Map, a name such as "constructor"
 * finds nothing, where a plain object would answer with something inherited.
 */
const ICONS: ReadonlyMap<string | undefined, IconName> = new Map([
  ['issue', 'circle-dot'],
  ['pull', 'git-pull-request'],
  ['merge', 'git-merge'],
  ['commit', 'git-commit'],
  ['branch', 'git-branch'],
  ['release', 'tag'],
  ['deploy', 'rocket'],
  ['run', 'workflow'],
  ['comment', 'message-square'],
  ['review', 'message-square-reply'],
]);

/**
 * Drawn if there is an eyebrow or a state; an icon alone doesn't bring it up. The eyebrow's text
 * is there even when empty, since its `flex` pushes the state to the right edge.
 */
function Head({ card: { icon, tone, eyebrow, state } }: { card: CleanCard }) {
  const { c } = useTheme();
  const styles = useStyles();
  // Used for both the text of the pill and, softened, its background. The icon prefers the state's
  // tone over the card's, the other way round from the frame: if the two differ, the icon goes
  // with the pill and the frame with the card.
  const stateColour = coloursOf(state?.tone, c).accent;
  return (
    <View style={styles.head}>
      {icon ? (
        <Icon
          name={ICONS.get(icon) ?? 'circle-dot'}
          size={14}
          color={coloursOf(state?.tone ?? tone, c).accent}
        />
      ) : null}
      <Text numberOfLines={1} style={[styles.quiet, styles.eyebrow]}>
        {eyebrow}
      </Text>
      {state && (
        <View style={[styles.pill, { backgroundColor: soft(stateColour) }]}>
          <Text numberOfLines={1} style={[styles.pillText, { color: stateColour }]}>
            {state.label}
          </Text>
        </View>
      )}
    </View>
  );
}

/** One of the things that the card lists. A tap on its label opens it, or on its text if it has no label. */
function Item({ text, label, url }: CleanCard['items'][number]) {
  // Just one of the two texts gets the address and the link colour, so an item is a single link.
  // With the label "#4" and the text "at the quay", "#4" opens it and the text is plain.
  const styles = useStyles();
  return (
    <View style={styles.item}>
      {label ? (
        <PressableText
          numberOfLines={1}
          {...opening(url)}
          style={[styles.itemLabel, url ? styles.opens : null]}
        >
          {label}
        </PressableText>
      ) : null}
      <PressableText
        numberOfLines={1}
        {...(label ? undefined : opening(url))}
        style={[styles.itemText, url && !label ? styles.opens : null]}
      >
        {text}
      </PressableText>
    </View>
  );
}

/**
 * How many lines of a log show while it is folded. A log of exactly this many is shown whole and
 * gets no button.
 */
const LAST_LINES = 6;

/** The last lines of a log, since they say how things went, with a button to read all of it. */
function Excerpt({ code }: { code: string }) {
  const styles = useStyles();
  const [open, setOpen] = useState(false);
  const lines = code.split('\n');
  return (
    <View style={styles.part}>
      <View style={styles.excerpt}>
        <Text style={styles.code}>{open ? code : lines.slice(-LAST_LINES).join('\n')}</Text>
      </View>
      {lines.length > LAST_LINES && <MoreButton open={open} onPress={() => setOpen(!open)} />}
    </View>
  );
}

/**
 * In a row, React Native doesn't shrink a child by itself, so texts in the wrapping rows carry a
 * `maxWidth` of 100% to stay within the card. In the head the pill keeps its size, up to 60%, and
 * the eyebrow is cut short first. An item's label may take half the line at most, which leaves
 * room for its text.
 */
const useStyles = createStyles((c) => ({
  part: { marginTop: 4 },
  quiet: { maxWidth: '100%', fontFamily: fonts.sans, fontSize: 12, lineHeight: 16, color: c.textMuted },
  mono: { fontFamily: fonts.mono },
  head: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  eyebrow: { flex: 1 },
  pill: {
    flexShrink: 0,
    maxWidth: '60%',
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: radius.pill,
  },
  pillText: { fontFamily: fonts.sans, fontSize: 12, lineHeight: 16, fontWeight: '600' },
  title: { marginTop: 2 },
  meta: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12, rowGap: 2 },
  body: { ...type.small, color: c.textBody },
  items: { gap: 3 },
  item: { flexDirection: 'row', alignItems: 'baseline', gap: 10 },
  itemLabel: { maxWidth: '50%', fontFamily: fonts.mono, fontSize: 12.5, color: c.textMuted },
  itemText: { ...type.small, flex: 1, color: c.textBody },
  opens: { color: c.textLink },
  excerpt: { paddingHorizontal: 10, paddingVertical: 8, borderRadius: 6, backgroundColor: c.surfaceSunken },
  code: { fontFamily: fonts.mono, fontSize: 11.5, lineHeight: 16, color: c.textBody },
  fields: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 14, rowGap: 2 },
  field: { maxWidth: '100%', fontFamily: fonts.sans, fontSize: 12, lineHeight: 16, color: c.textBody },
  fieldTitle: { color: c.textMuted },
  links: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 14, rowGap: 4 },
  link: { maxWidth: '100%', fontFamily: fonts.sans, fontSize: 13, fontWeight: '600', color: c.textLink },
  context: { maxWidth: '100%', fontFamily: fonts.sans, fontSize: 12, color: c.textFaint },
}));
