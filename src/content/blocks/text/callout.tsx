/*
 * Draws a tinted box with an icon, an optional title and Markdown text. The tone picks the icon
 * and the colour separately, through ICONS and calloutColour. Whether the text is open is kept in
 * `ctx.held` under a key with the block's id.
 */
import { Text, View } from 'react-native';
import { Icon, type IconName } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { Markdown } from '../../markdown/markdown';
import { Chevron } from '../chevron';
import { useHeld } from '../held';
import { type BlockPalette, colourForTone, soft, useBlockPalette } from '../palette';
import type { BlockProps } from '../types';

/** Something to take note of. */
export function Callout({ block, blockId, ctx }: BlockProps<'callout'>) {
  const styles = useStyles();
  const { tone, title, text, collapsed = false } = block;
  const colour = calloutColour(useBlockPalette(), tone);
  const [open, setOpen] = useHeld(ctx.held, `open ${blockId}`, !collapsed);
  const words = <Text style={styles.title}>{title}</Text>;
  // Only a collapsed callout with a title gets the toggle. Without a title there is nothing to
  // press, so the text shows even when `open` is false.
  return (
    <View style={[styles.callout, { borderColor: soft(colour, '55'), backgroundColor: soft(colour) }]}>
      <Icon name={ICONS.get(tone) ?? 'info'} size={16} color={colour} style={styles.icon} />
      <View style={styles.column}>
        {title && collapsed ? (
          <Pressable
            role="button"
            aria-expanded={open}
            hitSlop={10}
            onPress={() => setOpen((before) => !before)}
            style={styles.toggle}
          >
            {words}
            <Chevron open={open} />
          </Pressable>
        ) : (
          title && words
        )}
        {open || !title ? <Markdown text={text} /> : null}
      </View>
    </View>
  );
}

/**
 * A tone that isn't listed, such as 'info' or 'neutral', and a missing one get the 'info' icon.
 */
const ICONS: ReadonlyMap<string | undefined, IconName> = new Map([
  ['tip', 'zap'],
  ['success', 'circle-check'],
  ['warning', 'triangle-alert'],
  ['danger', 'circle-alert'],
  ['note', 'file-text'],
  ['merged', 'git-merge'],
]);

/**
 * Settles the tones that colourForTone doesn't know and leaves the rest to it. A missing tone
 * therefore ends as the first colour of the series, while 'neutral' is muted. 'merged' is muted
 * too, though a pill draws it in the tip colour.
 */
function calloutColour(colours: BlockPalette, tone: string | undefined): string {
  if (tone === 'tip') return colours.tip;
  if (tone === 'note' || tone === 'neutral' || tone === 'merged') return colours.c.textMuted;
  return colourForTone(colours, tone);
}

const useStyles = createStyles((c) => ({
  callout: { flexDirection: 'row', gap: 10, padding: 10, borderRadius: 10, borderWidth: 1 },
  icon: { marginTop: 3 },
  column: { flex: 1, gap: 4 },
  toggle: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { ...type.body, flexShrink: 1, fontWeight: '700', color: c.textStrong },
}));
