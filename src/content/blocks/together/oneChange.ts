import { useOnePress } from '../held';
import type { BlockChange, BlockContext } from '../types';

/** Sends a change that a person makes only once. `changing` names the one on its way. */
export function useOneChange(blockId: string, ctx: BlockContext) {
  const { busy, run } = useOnePress<BlockChange['op']>(ctx.held, `changing ${blockId}`);
  return {
    changing: busy,
    /** Answers whether the server took it. */
    change: (next: BlockChange) => run(next.op, () => ctx.change(blockId, next)),
  };
}
