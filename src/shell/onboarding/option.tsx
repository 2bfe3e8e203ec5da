/*
 * Draws one choice as a card: a row to press, with icon, title and detail, and room for more
 * controls below it. The card holds no state: the parent says through `on` whether it is chosen,
 * and hears of a press through `onPress`. The children stand outside the pressable row, so
 * touching a field in the card is not a press on the choice.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { Icon, type IconName } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

interface OptionProps {
  /**
   * Nothing here turns the other cards off, so the parent has to derive `on` from one shared
   * value.
   */
  on: boolean;
  icon: IconName;
  title: string;
  detail: string;
  /**
   * Called on a press even when the card is on already, so choosing twice must do no harm.
   */
  onPress: () => void;
  /** Stand inside the card below the text. */
  children?: ReactNode;
}

/** One of several ways to go on. */
export function Option({ on, icon, title, detail, onPress, children }: OptionProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={[styles.card, on && styles.cardOn]}>
      <Pressable role="radio" aria-checked={on} onPress={onPress} style={styles.choice}>
        <View style={[styles.tile, on && styles.tileOn]}>
          <Icon name={icon} size={19} color={on ? c.agentInk : c.textMuted} />
        </View>
        <View style={styles.words}>
          <Text style={styles.title}>{title}</Text>
          <Text style={styles.detail}>{detail}</Text>
        </View>
      </Pressable>
      {children ? <View style={styles.inside}>{children}</View> : null}
    </View>
  );
}

/**
 * Padding and border add up to 2 in both states, 1 + 1 when off and 0 + 2 when on. Change one and
 * the other has to follow.
 */
const useStyles = createStyles((c) => ({
  card: {
    marginBottom: 12,
    padding: 1,
    borderWidth: 1,
    borderRadius: 18,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  // The thicker border takes the room that the padding leaves, so that nothing moves.
  cardOn: { padding: 0, borderWidth: 2, borderColor: c.textStrong },
  choice: { flexDirection: 'row', alignItems: 'center', gap: 14, padding: 14 },
  tile: {
    width: 40,
    height: 40,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.surfaceSunken,
  },
  tileOn: { backgroundColor: c.agentWash },
  words: { flex: 1, gap: 2 },
  title: { fontFamily: fonts.sans, fontSize: 15.5, fontWeight: '600', color: c.textStrong },
  detail: { ...type.small, color: c.textMuted },
  inside: { paddingHorizontal: 14, paddingBottom: 14 },
}));
