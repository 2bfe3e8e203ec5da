/*
 * Shows a diff in a monospaced font, with a wash of colour behind lines that are added, removed or
 * start a hunk. The text is cut into lines, neighbours with the same mark are joined again, and
 * the first line of a group decides the colour of it all.
 */
import { Text, View } from 'react-native';
import { inOrder } from '#/ui/inOrder';
import { SidewaysScroll } from '#/ui/sidewaysScroll';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { type BlockPalette, soft, useBlockPalette } from '../palette';
import type { BlockProps } from '../types';

export function Diff({ block: { diff, filename } }: BlockProps<'diff'>) {
  const styles = useStyles();
  const colours = useBlockPalette();
  return (
    <View style={styles.box}>
      {filename ? <Text style={styles.head}>{filename}</Text> : null}
      <SidewaysScroll showsHorizontalScrollIndicator>
        <View style={styles.lines}>
          {inOrder(together(diff.split(/\r?\n/)), (lines) => (
            <Text style={[styles.code, { backgroundColor: washOf(lines[0], colours) }]}>
              {lines.map((line) => line || ' ').join('\n')}
            </Text>
          ))}
        </View>
      </SidewaysScroll>
    </View>
  );
}

/** Neighbours of the same colour are one text: a diff can have thousands of lines. */
function together(lines: string[]): string[][] {
  // Comparing with the first line of the latest group is enough, since a line only joins a group
  // that shares its mark. The lines "+a", "+b", " c", "-d" make three groups.
  const groups: string[][] = [];
  for (const line of lines) {
    const group = groups.at(-1);
    if (group && markOf(group[0]) === markOf(line)) group.push(line);
    else groups.push([line]);
  }
  return groups;
}

/**
 * Lines of context have no mark and give undefined, which also compares as equal, so they group
 * together.
 */
const markOf = (line = '') => /^(?:\+|-|@@)/.exec(line)?.[0];

function washOf(line: string | undefined, { success, danger, info }: BlockPalette): string | undefined {
  const mark = markOf(line);
  if (mark === '+') return soft(success);
  if (mark === '-') return soft(danger);
  // Only "@@" is left here; without a mark the result is undefined, and the text has no
  // background.
  return mark && soft(info);
}

const useStyles = createStyles((c) => ({
  box: { borderWidth: 1, borderRadius: 10, borderColor: c.line, overflow: 'hidden' },
  head: { ...type.meta, padding: 8, color: c.textMuted, backgroundColor: c.surfaceSunken },
  lines: { flexGrow: 1 },
  code: { fontFamily: fonts.mono, fontSize: 12, lineHeight: 18, paddingHorizontal: 10, color: c.textBody },
}));
