import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { KeepsFocus } from '#/platform/focus';
import { createStyles } from '#/ui/theme';
import { useRoomAbove } from '../roomAbove';

/** A card above the box. */
export function Frame({ danger, children }: { danger?: boolean; children: ReactNode }) {
  const styles = useStyles();
  return <KeepsFocus style={[styles.card, danger && styles.danger]}>{children}</KeepsFocus>;
}

/** The last row of a card, with its buttons at the end. */
export function Buttons({ children }: { children: ReactNode }) {
  return <View style={useStyles().buttons}>{children}</View>;
}

/** What stands under a card's scrolling part: its buttons and the box with its tools. */
const BELOW = 240;
/** On the lowest screens part of a second row tells that there is more. */
const LEAST = 76;

interface ScrollingProps {
  /** How high it gets where there is room. */
  most: number;
  /** As wide as the card, for rows that can be pressed. */
  wide?: boolean;
  children: ReactNode;
}

export function Scrolling({ most, wide, children }: ScrollingProps) {
  const styles = useStyles();
  const maxHeight = Math.max(LEAST, Math.min(most, useRoomAbove(BELOW)));
  return (
    <ScrollView
      keyboardShouldPersistTaps="always"
      style={[styles.scroll, wide && styles.wide, { maxHeight }]}
    >
      {children}
    </ScrollView>
  );
}

const PADDING = 12;

const useStyles = createStyles((c) => ({
  card: {
    gap: 8,
    marginTop: 8,
    marginHorizontal: 10,
    padding: PADDING,
    borderWidth: 1,
    borderRadius: 16,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  danger: { borderColor: c.dangerLine, backgroundColor: c.dangerSoft },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 8 },
  scroll: { flexGrow: 0 },
  wide: { marginHorizontal: -PADDING },
}));
