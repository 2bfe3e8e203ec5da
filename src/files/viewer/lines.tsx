/*
 * Shows a text in dark colours with a number beside its lines, which don't wrap. Lines only sets
 * the colours; NumberedLines has rowsOf split the text, works out from the result how wide the
 * content must be, and puts a list of the rows into WideContent. The widths are reckoned from the
 * number of letters, not measured.
 */
import { Text, View } from 'react-native';
import { LongList } from '#/platform/longList';
import { asWritten } from '#/platform/unbroken';
import { useWindowSize } from '#/platform/windowSize';
import { createStyles, DarkColours } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { WideContent } from './pager';
import { rowsOf } from './rows';

/** The room that a letter takes, with some to spare. */
const LETTER = 7.7;

/** A text as it was written, with numbered lines that scroll sideways. */
export function Lines({ text }: { text: string }) {
  return (
    <DarkColours>
      <NumberedLines text={text} />
    </DarkColours>
  );
}

function NumberedLines({ text }: { text: string }) {
  const styles = useStyles();
  const { fontScale } = useWindowSize();
  // The longest line must be known before anything is drawn, since the list draws its rows only as
  // they come near and one width has to hold for them all.
  const { rows, letters } = rowsOf(text);
  // Room for the digits of the last number: 1200 takes 8 * 4 + 22 = 54. A font scale below 1
  // doesn't narrow it.
  const gutter = (8 * String(rows.at(-1)?.number ?? rows.length).length + 22) * Math.max(1, fontScale);
  return (
    <WideContent width={Math.ceil(gutter + letters * LETTER * fontScale) + 16}>
      <LongList
        data={rows}
        keyExtractor={(_, index) => String(index)}
        estimatedItemSize={19 * fontScale}
        recycleItems
        renderItem={({ item }) => (
          <View style={styles.row}>
            <Text style={[styles.number, { width: gutter }]}>{item.number}</Text>
            <Text numberOfLines={1} ellipsizeMode="clip" style={[styles.line, asWritten]}>
              {item.text}
            </Text>
          </View>
        )}
        style={{ flex: 1 }}
        contentContainerStyle={{ paddingTop: 8, paddingBottom: 24 }}
      />
    </WideContent>
  );
}

/**
 * The numbers can't be selected, so they stay out of a text that is copied.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row' },
  number: { ...type.code, paddingRight: 14, textAlign: 'right', color: c.textFaint, userSelect: 'none' },
  line: { ...type.code, flex: 1, color: c.textStrong },
}));
