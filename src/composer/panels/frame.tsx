import type { ReactElement, ReactNode } from 'react';
import { FlatList, View } from 'react-native';
import { KeepsFocus } from '#/platform/focus';
import { ScrollView } from '#/platform/scrollView';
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
  children: ReactNode;
}

export function Scrolling({ most, children }: ScrollingProps) {
  return (
    <ScrollView keyboardShouldPersistTaps="always" style={[useStyles().scroll, { maxHeight: most }]}>
      {children}
    </ScrollView>
  );
}

interface RowsProps<Item> {
  most: number;
  /** There may be hundreds: only those in view are drawn. */
  items: readonly Item[];
  keyOf: (item: Item) => string;
  row: (item: Item) => ReactElement;
  /** Scrolls with the rows. */
  above?: ReactElement;
}

/** Rows that can be pressed, as wide as the card. Few of them take no more room than they need. */
export function Rows<Item>({ most, items, keyOf, row, above }: RowsProps<Item>) {
  const styles = useStyles();
  return (
    <FlatList
      data={items}
      keyExtractor={keyOf}
      renderItem={({ item }) => row(item)}
      ListHeaderComponent={above}
      windowSize={5}
      keyboardShouldPersistTaps="always"
      style={[styles.scroll, styles.wide, { maxHeight: most }]}
    />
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
