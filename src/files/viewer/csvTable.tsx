/*
 * Shows separated values as a table whose first row is the header. The text is parsed into rows,
 * the longest row sets the number of columns, and a list of rows lies inside content that scrolls
 * sideways. The sideways offset goes into state, and beyond 24 columns it decides which of them
 * are drawn. Padding on the left of a row then takes the place of the columns before the drawn
 * ones.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { firstPart } from '#/core/text/format';
import { LongList } from '#/platform/longList';
import { useWindowSize } from '#/platform/windowSize';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { CSV_ROWS, parseCsv } from './csv';
import { WideContent } from './pager';

const CELL = 150;
/**
 * A row of a table with many columns is fixed at three of these, scaled, plus 17 for the padding
 * of 8 above and below and the border of 1: 71 at a font scale of 1.
 */
const LINE = 18;

/** More than fits into a cell. */
const LETTERS = 300;

/** Of more columns only those near the screen are drawn: all of them would take a phone seconds. */
const FEW = 24;
/**
 * The offset is rounded down to whole steps, so the state changes only once in 600 points of
 * scrolling and not with every event.
 */
const STEP = 4;

export function CsvTable({ text, separator }: { text: string; separator: string }) {
  const styles = useStyles();
  const { width, fontScale } = useWindowSize();
  const rows = parseCsv(text, separator);
  // The 1 keeps a column's width for a text without rows. Shorter rows get empty cells up to this
  // number.
  const columns = Math.max(1, ...rows.map((row) => row.length));

  const [left, setLeft] = useState(0);
  const many = columns > FEW;
  const from = many ? Math.max(0, left - STEP) : 0;
  // On a window 400 wide, scrolled to 2000, left is 12: columns 8 to 22 are drawn, while 13 to 15
  // are in sight. The second step to the right covers the way until left moves on.
  const to = many ? Math.min(columns, left + 2 * STEP + Math.ceil(width / CELL)) : columns;
  const shown = Array.from({ length: to - from }, (_, index) => from + index);
  // A row would change its height with the cells that come and go.
  const height = many ? 3 * LINE * fontScale + 17 : undefined;

  return (
    <View style={styles.table}>
      <WideContent
        width={columns * CELL}
        onScroll={({ nativeEvent }) =>
          setLeft(Math.max(0, Math.floor(nativeEvent.contentOffset.x / CELL / STEP) * STEP))
        }
      >
        <LongList
          data={rows}
          extraData={from}
          keyExtractor={(_, index) => String(index)}
          estimatedItemSize={LINE + 17}
          renderItem={({ item: row, index }) => (
            <View style={[styles.row, index === 0 && styles.header, { height, paddingLeft: from * CELL }]}>
              {shown.map((column) => (
                <Text key={column} numberOfLines={3} style={[styles.cell, index === 0 && styles.headerCell]}>
                  {firstPart(row[column] ?? '', LETTERS)}
                </Text>
              ))}
            </View>
          )}
          ListFooterComponent={
            rows.length >= CSV_ROWS ? (
              <Text style={styles.more}>Showing the first {CSV_ROWS} rows.</Text>
            ) : null
          }
          style={{ flex: 1 }}
        />
      </WideContent>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  table: { flex: 1, backgroundColor: c.surfaceRoom },
  row: { flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: c.lineFaint },
  header: { backgroundColor: c.surfaceSunken },
  cell: {
    width: CELL,
    paddingVertical: 8,
    paddingHorizontal: 12,
    fontFamily: fonts.sans,
    fontSize: 13,
    lineHeight: LINE,
    color: c.textBody,
  },
  headerCell: { fontWeight: '600', color: c.textStrong },
  more: { ...type.small, padding: 12, color: c.textFaint },
}));
