/*
 * Draws the two kinds of block that hold other blocks. Both hand their children to `Inner`, which
 * draws each one through `BlockView` and passes the same context down. Ids grow on the way: a
 * child without its own takes its parent's id and its place.
 */
import { Text, View } from 'react-native';
import type { Block } from '#/core/records/blocks';
import { inOrder } from '#/ui/inOrder';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { BlockView } from '../blockView';
import { Chevron } from '../chevron';
import { useHeld } from '../held';
import type { BlockContext, BlockKinds, BlockProps } from '../types';

/** Columns stand one below the other: a phone has no room for two side by side. */
function Columns({ block, blockId, ctx }: BlockProps<'columns'>) {
  return (
    <View style={useStyles().columns}>
      {inOrder(block.columns, ({ blocks }, place) => (
        <Inner blocks={blocks} parentId={`${blockId}.${place}`} ctx={ctx} />
      ))}
    </View>
  );
}

/**
 * While it is closed, its blocks aren't mounted, so whatever they keep in local state is lost on
 * closing; what is in `ctx.held` stays.
 */
function Details({ block, blockId, ctx }: BlockProps<'details'>) {
  const styles = useStyles();
  // Held under the block's id, so it is still open when the row comes back. Two blocks with one id
  // in the same `held` would open and close together.
  const [open, setOpen] = useHeld(ctx.held, `open ${blockId}`, false);
  return (
    <View style={styles.details}>
      <Pressable
        role="button"
        aria-expanded={open}
        hitSlop={10}
        onPress={() => setOpen((before) => !before)}
        style={styles.head}
      >
        <Text style={styles.summary}>{block.summary}</Text>
        <Chevron open={open} />
      </Pressable>
      {open && <Inner blocks={block.blocks} parentId={blockId} ctx={ctx} />}
    </View>
  );
}

interface InnerProps {
  blocks: readonly Block[];
  /** Begins the ids of blocks that have none of their own. */
  parentId: string;
  ctx: BlockContext;
}

function Inner({ blocks, parentId, ctx }: InnerProps) {
  // In a column with the id `b.0`, a child at place 2 becomes `b.0.2`. The `?.` gives even a null
  // block an id instead of throwing.
  return inOrder(blocks, (block, place) => (
    <BlockView block={block} blockId={block?.block_id ?? `${parentId}.${place}`} ctx={ctx} />
  ));
}

export const LAYOUT_KINDS: BlockKinds<'columns' | 'details'> = { columns: Columns, details: Details };

const useStyles = createStyles((c) => ({
  columns: { gap: 10 },
  details: { gap: 8, padding: 10, borderRadius: 10, borderWidth: 1, borderColor: c.line },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  summary: { ...type.body, flex: 1, fontWeight: '600', color: c.textStrong },
}));
