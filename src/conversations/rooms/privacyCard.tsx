/*
 * Draws a card that explains who can find a private or a public room. The same content serves as a
 * radio button in a form or as a plain description, depending on whether `onPress` is given. The
 * colours follow from that, from the kind of room and from whether the card is on.
 */
import { Text, View } from 'react-native';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Check } from '#/ui/controls/choice';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

interface PrivacyCardProps {
  isPrivate: boolean;
  /**
   * Defaults to true, so that a card describing an existing private room gets the warning colours
   * without further props.
   */
  on?: boolean;
  /** With this, the card is a choice for a new room. Without it, the card describes an existing one. */
  onPress?: () => void;
}

/** Who can find a room. */
export function PrivacyCard({ isPrivate, on = true, onPress }: PrivacyCardProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const workspace = useWorkspaceValue(({ state }) => state.workspace.name);
  const title = isPrivate ? 'Private' : 'Public';
  // A private card that is not chosen stays neutral, so the warning appears with the choice.
  const warning = isPrivate && on;
  // The thick border marks a chosen public card. A chosen private one is marked by the warning
  // colours, and a public description stays plain.
  const look = [styles.card, warning && styles.warning, onPress && on && !isPrivate && styles.chosen];
  const content = (
    <>
      <View style={[styles.glyph, warning && styles.warningGlyph]}>
        {isPrivate ? (
          <Icon name="lock" size={18} color={warning ? c.warningText : c.textMuted} />
        ) : (
          <Text style={styles.hash}>#</Text>
        )}
      </View>
      <View style={styles.words}>
        <Text style={[styles.title, warning && styles.warningInk]}>{title}</Text>
        <Text style={[styles.text, warning && styles.warningInk]}>
          {isPrivate
            ? 'Only people and agents who are added. Hidden from everyone else, workspace owners included.'
            : `Anyone in ${workspace} can find it in Browse rooms and join.`}
        </Text>
      </View>
    </>
  );
  // A description is nothing to press, so it has neither the radio role nor the check mark.
  if (!onPress) return <View style={look}>{content}</View>;
  return (
    <Pressable role="radio" aria-label={title} aria-checked={on} onPress={onPress} style={look}>
      {content}
      <Check on={on} />
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 13,
    paddingHorizontal: 14,
    // Margin and border together are as wide as a chosen card's thick border, so that choosing moves nothing.
    margin: 1,
    borderWidth: 1,
    borderColor: c.lineStrong,
    borderRadius: 14,
    backgroundColor: c.surfaceRaised,
  },
  chosen: { margin: 0, borderWidth: 2, borderColor: c.controlChecked },
  warning: { borderColor: c.warningLine, backgroundColor: c.warningGlow },
  glyph: {
    width: 34,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: c.surfaceSunken,
  },
  warningGlyph: { backgroundColor: c.warningSoft },
  hash: { fontFamily: fonts.mono, fontSize: 19, color: c.textMuted },
  words: { flex: 1, gap: 2 },
  title: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 19.5, fontWeight: '600', color: c.textStrong },
  text: { ...type.small, color: c.textMuted },
  warningInk: { color: c.warningText },
}));
