import type { ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { Icon } from '../icon';
import { Pressable } from '../pressable';
import { createStyles, useTheme } from '../theme';
import { fonts, type } from '../tokens';

interface ChoiceProps {
  on: boolean;
  /** A face in place of the ring. */
  lead?: ReactNode;
  label: ReactNode;
  detail?: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
  disabled?: boolean;
  /** One of several that can be picked together. */
  checkbox?: boolean;
}

/** One of several cards of which a person picks one. */
export function Choice({ on, lead, label, detail, onPress, style, disabled, checkbox }: ChoiceProps) {
  const styles = useStyles();
  // The wider border takes its room from the content's edges, so that nothing moves.
  const border = on ? 2 : 1;
  return (
    <Pressable
      role={checkbox ? 'checkbox' : 'radio'}
      aria-checked={on}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.choice,
        {
          borderWidth: border,
          paddingVertical: (lead == null ? 15 : 12) - border,
          paddingHorizontal: 16 - border,
        },
        lead != null && styles.choiceWithLead,
        on && styles.choiceOn,
        pressed && styles.choicePressed,
        disabled && styles.choiceDimmed,
        style,
      ]}
    >
      {lead ?? <View style={[styles.ring, on && styles.ringOn]} />}
      <View style={styles.choiceText}>
        <Text style={styles.choiceLabel}>{label}</Text>
        {detail ? <Text style={styles.choiceDetail}>{detail}</Text> : null}
      </View>
    </Pressable>
  );
}

/** The chosen ids after a press on one of them: it is added, or taken out again. */
export function toggled<Id extends string>(chosen: readonly Id[], id: Id): Id[] {
  return chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id];
}

/** Shows whether the row around it is chosen; the row carries the state for a screen reader. */
export function Check({ on }: { on: boolean }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={[styles.check, on && styles.checkOn]}>
      {on && <Icon name="check" size={14} color={c.surfaceRoom} strokeWidth={2.5} />}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  choice: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: 12,
    borderRadius: 14,
    borderColor: c.lineStrong,
    backgroundColor: c.surfaceRaised,
  },
  choiceWithLead: { alignItems: 'center' },
  choiceOn: { borderColor: c.controlChecked },
  choicePressed: { backgroundColor: c.surfaceHover },
  choiceDimmed: { opacity: 0.45 },
  ring: {
    width: 20,
    height: 20,
    marginTop: 1,
    borderRadius: 10,
    borderWidth: 1.5,
    borderColor: c.lineStrong,
  },
  ringOn: { borderWidth: 6, borderColor: c.controlChecked },
  choiceText: { flex: 1, gap: 2 },
  choiceLabel: {
    fontFamily: fonts.sans,
    fontSize: 15,
    lineHeight: 19.5,
    fontWeight: '600',
    color: c.textStrong,
  },
  choiceDetail: { ...type.small, color: c.textMuted },

  check: {
    width: 24,
    height: 24,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: c.lineStrong,
    backgroundColor: c.surfaceRaised,
  },
  checkOn: { borderWidth: 0, backgroundColor: c.controlChecked },
}));
