/*
 * Draws a card as a title, rows of labelled values, buttons that lead outside and a closing line
 * of context. The card has already been cleaned when it gets here, so its lists can be read
 * without checks, and a part with nothing in it is left out. Rows come from `inPairs`, and
 * addresses are opened by `opening`, as in the title.
 */
import { Text, View } from 'react-native';
import { Icon } from '#/ui/icon';
import { inOrder } from '#/ui/inOrder';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { CardTitle, opening } from './cardTitle';
import { RelayFrame } from './relayFrame';
import { type CleanCard, inPairs } from './rules';

/** Labelled values and buttons. */
export function ClassicCard({ card }: { card: CleanCard }) {
  const styles = useStyles();
  // Takes only what this layout shows. A card without a tone gets the neutral frame.
  const { title, tone = 'neutral', fields, links, context } = card;
  return (
    <RelayFrame tone={tone} gap={8}>
      {title ? <CardTitle card={card} /> : null}
      {inOrder(inPairs(fields), (row) => (
        <View style={styles.row}>
          {inOrder(row, (field) => (
            <View style={styles.field}>
              <Text style={styles.label}>{field.title}</Text>
              <Text style={styles.value}>{field.value}</Text>
            </View>
          ))}
        </View>
      ))}
      {links.length > 0 && (
        <View style={styles.links}>
          {inOrder(links, (link) => (
            <LinkButton {...link} />
          ))}
        </View>
      )}
      {context ? <Text style={styles.context}>{context}</Text> : null}
    </RelayFrame>
  );
}

/**
 * `opening` supplies both the role and the press. Without an address it gives undefined, and
 * spreading that adds nothing.
 */
function LinkButton({ label, url }: CleanCard['links'][number]) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      {...opening(url)}
      aria-label={label}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Text style={styles.buttonText}>{label}</Text>
      <Icon name="external-link" size={13} color={c.textMuted} />
    </Pressable>
  );
}

/**
 * A `field` takes an equal share of its row, so two stand side by side in halves and one alone
 * fills the width. In a button, `maxWidth` together with the shrinking text keeps a long label
 * inside the card with the icon still in view: the label wraps, and `minHeight` lets the button
 * grow with it.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', gap: 12 },
  field: { flex: 1 },
  label: { ...type.label, color: c.textFaint },
  value: { ...type.small, marginTop: 1, color: c.textBody },
  links: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    minHeight: 36,
    maxWidth: '100%',
    paddingHorizontal: 12,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: c.lineStrong,
  },
  pressed: { backgroundColor: c.surfaceHover },
  buttonText: {
    flexShrink: 1,
    minWidth: 0,
    fontFamily: fonts.sans,
    fontSize: 13.5,
    fontWeight: '600',
    color: c.textStrong,
  },
  context: { ...type.meta, color: c.textFaint },
}));
