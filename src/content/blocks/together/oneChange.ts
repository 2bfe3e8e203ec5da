import { useHeld } from '../held';
import type { BlockChange, BlockContext } from '../types';

/** Sends a change that a person makes only once. `changing` names the one on its way. */
export function useOneChange(blockId: string, ctx: BlockContext) {
  const name = `changing ${blockId}`;
  const [changing, setChanging] = useHeld<BlockChange['op'] | ''>(ctx.held, name, '');

  /** Answers whether the server took it. */
  async function change(next: BlockChange): Promise<boolean> {
    if (ctx.held.read(name)) return false;
    setChanging(() => next.op);
    const taken = await ctx.change(blockId, next);
    setChanging(() => '');
    return taken;
  }

  return { changing, change };
}
