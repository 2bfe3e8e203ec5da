import { Component, type ComponentType, createContext, type ReactNode, use } from 'react';
import type { Block } from '#/core/records/blocks';
import type { BlockContext, BlockKinds, BlockProps } from './types';

/**
 * How each kind of block is drawn. `BlockView` gets this list from above instead of importing it: some kinds
 * draw the blocks inside them with `BlockView`, so the import would be a circle.
 */
export const BlockKindsContext = createContext<Partial<BlockKinds>>({});

/** One block, or nothing for a kind that this client doesn't know and for a block that can't be drawn. */
export function BlockView({ block, blockId, ctx }: { block: Block; blockId: string; ctx: BlockContext }) {
  const kinds = use(BlockKindsContext);
  const Kind = Object.hasOwn(kinds, block?.type) && (kinds[block.type] as ComponentType<BlockProps>);
  if (!Kind || !isNestedWithin(DEEPEST, block)) return null;
  return (
    <Shielded item={block}>
      <Kind block={block} blockId={blockId} ctx={ctx} />
    </Shielded>
  );
}

/** On a phone, hundreds of views inside each other end the app, and `Shielded` can't prevent that. */
const DEEPEST = 6;

function isNestedWithin(levels: number, block: Block): boolean {
  const { columns, blocks } = Object(block);
  const lists = Array.isArray(columns) ? columns.map((column) => column?.blocks) : [blocks];
  const inner: Block[] = lists.filter(Array.isArray).flat();
  return levels > 0 && inner.every((one) => isNestedWithin(levels - 1, one));
}

interface ShieldedProps {
  /** What is drawn. If it fails, it's tried again only with another item. */
  item: unknown;
  children: ReactNode;
}

/** Draws nothing in place of what agents and relays got wrong; the rest of the message stays. */
export class Shielded extends Component<ShieldedProps, { item?: unknown; failed: boolean }> {
  state: { item?: unknown; failed: boolean } = { failed: false };

  static getDerivedStateFromProps({ item }: ShieldedProps, state: { item?: unknown }) {
    return item === state.item ? null : { item, failed: false };
  }

  static getDerivedStateFromError() {
    return { failed: true };
  }

  render() {
    return this.state.failed ? null : this.props.children;
  }
}
