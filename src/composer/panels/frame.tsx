import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { KeepsFocus } from '#/platform/focus';
import { createStyles } from '#/ui/theme';

/** Between a card's edge and what is in it. */
export const PADDING = 12;

interface FrameProps {
  danger?: boolean;
  /** A single row, which keeps its height. */
  row?: boolean;
  children: ReactNode;
}

/** A card above the box. */
export function Frame({ danger, row, children }: FrameProps) {
  const styles = useStyles();
  return (
    <KeepsFocus style={[styles.card, row ? styles.row : styles.shrinking, danger && styles.danger]}>
      {children}
    </KeepsFocus>
  );
}

/** The last row of a card, with its buttons at the end. */
export function Buttons({ children }: { children: ReactNode }) {
  return <View style={useStyles().buttons}>{children}</View>;
}

interface ScrollingProps {
  /** How high it gets where there is room. */
  most: number;
  /** As wide as the card, for rows that can be pressed. */
  wide?: boolean;
  children: ReactNode;
}

export function Scrolling({ most, wide, children }: ScrollingProps) {
  const styles = useStyles();
  return (
    <ScrollView
      keyboardShouldPersistTaps="always"
      style={[styles.scroll, wide && styles.wide, { maxHeight: most }]}
    >
      {children}
    </ScrollView>
  );
}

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
  row: { flexDirection: 'row', alignItems: 'center' },
  shrinking: { flexShrink: 1 },
  danger: { borderColor: c.dangerLine, backgroundColor: c.dangerSoft },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 8 },
  scroll: { flexGrow: 0 },
  wide: { marginHorizontal: -PADDING },
}));
