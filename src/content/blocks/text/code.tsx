/*
 * Shows code in a box that scrolls sideways, under a heading of file name and language. A long
 * text is cut until the reader asks for all of it. That choice is held per block, and nothing here
 * sets it back.
 */
import { Text, View } from 'react-native';
import { useSelectable } from '#/ui/selectable';
import { SidewaysScroll } from '#/ui/sidewaysScroll';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { useHeld } from '../held';
import { BlockSwitch } from '../pieces';
import type { BlockProps } from '../types';

/** Code or a log. Only the last lines of a long one show, since a log ends with how things went. */
export function Code({ block, blockId, ctx }: BlockProps<'code'>) {
  const styles = useStyles();
  const selectable = useSelectable();
  const { code, filename, language, lines: most = 12 } = block;
  const [whole, setWhole] = useHeld(ctx.held, `whole ${blockId}`, false);
  const lines = code.split('\n');
  const cut = !whole && lines.length > most;
  return (
    <View style={styles.box}>
      <Text style={styles.head}>{[filename, language].filter(Boolean).join(' · ') || 'code'}</Text>
      <SidewaysScroll showsHorizontalScrollIndicator contentContainerStyle={styles.area}>
        <Text selectable={selectable} style={styles.code}>
          {cut ? lines.slice(lines.length - most).join('\n') : code}
        </Text>
      </SidewaysScroll>
      {cut && (
        <View style={styles.more}>
          <BlockSwitch label={`Show all ${lines.length} lines`} onPress={() => setWhole(() => true)} />
        </View>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  box: {
    borderWidth: 1,
    borderRadius: 10,
    borderColor: c.line,
    backgroundColor: c.surfaceSunken,
    overflow: 'hidden',
  },
  head: { ...type.meta, padding: 8, borderBottomWidth: 1, borderBottomColor: c.line, color: c.textMuted },
  area: { padding: 10 },
  code: { fontFamily: fonts.mono, fontSize: 12, lineHeight: 18, color: c.textBody },
  more: { alignSelf: 'flex-start', paddingHorizontal: 10, paddingBottom: 10 },
}));
