import { useHeld } from '../held';
import type { BlockChange, BlockContext } from '../types';

/** Sends a change that a person makes only once. `changing` names the one on its way. */
export function useOneChange(blockId: string, ctx: BlockContext) {
  const name = `changing ${blockId}`;
  const [changing, setChanging] = useHeld<BlockChange['op'] | ''>(ctx.held, name, '');

  async function change(next: BlockChange) {
    if (ctx.held.read(name)) return;
    setChanging(() => next.op);
    await ctx.change(blockId, next);
    setChanging(() => '');
  }

  return { changing, change };
}
