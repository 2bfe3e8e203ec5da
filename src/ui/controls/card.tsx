/*
 * Draws the still surfaces that content is set on: a raised card, a tinted remark and a list of
 * labelled values. Nothing here holds state or answers a press. Colours come from the theme,
 * partly through the stylesheet and partly through noteLook, which turns a tone into one set of
 * colours for a note's background, text, icon and border.
 */
import type { ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { Icon, type IconName } from '../icon';
import { createStyles, useTheme } from '../theme';
import { type Colours, fonts, type } from '../tokens';
import { Words } from './text';

interface CardProps {
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
  /** Space between the edge and the content. */
  pad?: boolean;
}

/**
 * Without pad the content reaches the border, so that rows inside can bring their own padding. The
 * rounded corners clip whatever is drawn in them, and the caller's style can override both.
 */
export function Card({ children, style, pad }: CardProps) {
  const styles = useStyles();
  return <View style={[styles.card, pad && styles.padded, style]}>{children}</View>;
}

/** The light along the top edge of a card that waits for the person. */
export function GoldEdge() {
  // Positioned absolutely, so it takes no room from the content and lies along the top of the view
  // it is put into. The zIndex lifts it over its siblings, and touches pass through it.
  const styles = useStyles();
  return <View style={styles.goldEdge} />;
}

export type NoteTone = 'agent' | 'warn';

interface NoteProps {
  tone?: NoteTone;
  icon?: IconName;
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/**
 * A missing tone falls to the default, whose line is undefined. Note turns that into a border
 * width of 0, while the other two tones get a border of 1.
 */
function noteLook(tone: NoteTone | undefined, c: Colours) {
  switch (tone) {
    case 'agent':
      return { background: c.agentWash, text: c.textBody, icon: c.agentInk, line: c.agentLine };
    case 'warn':
      return { background: c.warningSoft, text: c.warningText, icon: c.warningText, line: c.warningLine };
    default:
      return { background: c.surfaceSunken, text: c.textBody, icon: c.textMuted, line: undefined };
  }
}

/** A remark set apart from the text around it. */
export function Note({ tone, icon = 'info', children, style }: NoteProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const look = noteLook(tone, c);
  return (
    <View
      style={[
        styles.note,
        { backgroundColor: look.background, borderColor: look.line, borderWidth: look.line ? 1 : 0 },
        style,
      ]}
    >
      <Icon name={icon} size={16} color={look.icon} style={styles.noteIcon} />
      <Text style={[styles.noteText, { color: look.text }]}>{children}</Text>
    </View>
  );
}

interface KeyValuesProps {
  rows: readonly (readonly [label: string, value: ReactNode])[];
  /** How many a value may take. */
  lines?: number;
}

/** Labels with their values. The labels of one list differ. */
export function KeyValues({ rows, lines = 1 }: KeyValuesProps) {
  // The label is the React key of its row, so two equal labels in one list would clash. The value
  // takes the width that the label leaves and is aligned to the right; a long one is cut after the
  // given number of lines, not the label.
  const styles = useStyles();
  return (
    <View style={styles.keyValues}>
      {rows.map(([label, value]) => (
        <View key={label} style={styles.keyValue}>
          <Text style={styles.key}>{label}</Text>
          <View style={styles.value}>
            <Words lines={lines} style={styles.valueText}>
              {value}
            </Words>
          </View>
        </View>
      ))}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  card: {
    marginHorizontal: 16,
    borderRadius: 18,
    borderWidth: 1,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
    overflow: 'hidden',
  },
  padded: { paddingVertical: 14, paddingHorizontal: 16 },
  goldEdge: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    height: 1,
    zIndex: 1,
    backgroundColor: c.warningEdge,
    pointerEvents: 'none',
  },
  note: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: 10,
    paddingVertical: 12,
    paddingHorizontal: 14,
    borderRadius: 14,
  },
  noteIcon: { marginTop: 1 },
  noteText: { ...type.small, flex: 1, minWidth: 0 },
  keyValues: { gap: 10 },
  keyValue: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  key: { fontFamily: fonts.sans, fontSize: 14, color: c.textFaint },
  value: { flex: 1, alignItems: 'flex-end' },
  valueText: { fontFamily: fonts.sans, fontSize: 14, color: c.textBody, textAlign: 'right' },
}));
