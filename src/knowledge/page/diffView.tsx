import { Text, View } from 'react-native';
import { Hint } from '#/ui/controls/text';
import { Gradually } from '#/ui/gradually';
import { inOrder } from '#/ui/inOrder';
import { createStyles } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';
import { type DiffLine, foldDiff, lineDiff } from '../text/lineDiff';

/** What changed from one text to another, line by line. */
export function DiffView({ before, after }: { before: string; after: string }) {
  const styles = useStyles();
  const diff = changesOf(before, after);
  if (!diff.some(({ kind }) => kind === 'add' || kind === 'del')) {
    return <Hint style={styles.none}>No changes to the text.</Hint>;
  }
  return (
    <View aria-label="Changes" style={styles.box}>
      <Gradually
        parts={inHundreds(diff)}
        draw={(lines) => inOrder(together(lines), (run) => <Run lines={run} />)}
      />
    </View>
  );
}

/** Split into lines, an empty text is one empty line, which a new page would seem to keep or to lose. */
function changesOf(before: string, after: string): DiffLine[] {
  if (before || !after) return foldDiff(lineDiff(before, after));
  return after.split('\n').map((text) => ({ kind: 'add', text }));
}

/** Drawn piece by piece: the first version of a page is one long change from its first line to its last. */
function inHundreds(diff: DiffLine[]): DiffLine[][] {
  const count = Math.ceil(diff.length / 100);
  return Array.from({ length: count }, (_, index) => diff.slice(index * 100, (index + 1) * 100));
}

/** Neighbouring lines of one kind share a background: between two, the box would show as a thin line. */
function together(lines: DiffLine[]): DiffLine[][] {
  const runs: DiffLine[][] = [];
  for (const line of lines) {
    const run = runs.at(-1);
    if (run?.[0]?.kind === line.kind) run.push(line);
    else runs.push([line]);
  }
  return runs;
}

function Run({ lines }: { lines: DiffLine[] }) {
  const styles = useStyles();
  const kind = lines[0]?.kind;
  return (
    <View style={[kind === 'add' && styles.added, kind === 'del' && styles.deleted]}>
      {inOrder(lines, (line) => (
        <Line line={line} />
      ))}
    </View>
  );
}

const MARKS = { add: '+', del: '−', same: ' ' };

function Line({ line }: { line: DiffLine }) {
  const styles = useStyles();
  if (line.kind === 'fold') return <Text style={styles.fold}>{line.count} unchanged lines</Text>;
  const { kind, text } = line;
  const look = kind === 'add' ? styles.addedText : kind === 'del' ? styles.deletedText : null;
  return (
    <View style={styles.line}>
      <Text style={[styles.code, styles.mark, look, styles.plain]}>{MARKS[kind]}</Text>
      <Text style={[styles.code, styles.text, look]}>{text || ' '}</Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  none: { marginTop: 0 },
  box: {
    borderWidth: 1,
    borderRadius: radius.lg,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
    overflow: 'hidden',
  },
  fold: {
    ...type.meta,
    paddingVertical: 5,
    paddingHorizontal: 12,
    color: c.textFaint,
    backgroundColor: c.surfaceSunken,
  },
  line: { flexDirection: 'row', paddingVertical: 1.5, paddingHorizontal: 10 },
  added: { backgroundColor: c.successSoft },
  deleted: { backgroundColor: c.dangerSoft },
  code: { fontFamily: fonts.mono, fontSize: 12.5, lineHeight: 18, color: c.textBody },
  mark: { width: 16 },
  text: { flex: 1, minWidth: 0 },
  addedText: { color: c.successText },
  deletedText: { color: c.dangerText, textDecorationLine: 'line-through' },
  plain: { textDecorationLine: 'none' },
}));
