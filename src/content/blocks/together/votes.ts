import { useWorkspaceNow } from '#/core/workspace/context';
import { useHeld } from '../held';
import type { BlockProps } from '../types';
import { useNewest } from './newest';

export type VoteProps = BlockProps<'poll'> | BlockProps<'quiz'>;

/** For each option, who has voted for it. */
type Voters = readonly (readonly string[])[];

interface Taken {
  picks: number[];
  /** The voters as we knew them when the server took this vote. The event with the vote may come later. */
  voters: Voters | undefined;
}

/** What the person has picked in a poll or quiz, and what a press on an option makes of it. */
export function useVotes({ block, blockId, ctx }: VoteProps) {
  const { message, held, meId } = ctx;
  const now = useWorkspaceNow();
  const [taken, setTaken] = useHeld<Taken | null>(held, `vote ${blockId}`, null);
  const sendingName = `voting ${blockId}`;
  const { sending, choose } = useNewest(held, sendingName, async (picks: number[]) => {
    if (!(await ctx.change(blockId, { op: 'vote', options: picks }))) return;
    const state = now().findMessage(message.id)?.blockState?.[blockId];
    setTaken(() => ({ picks, voters: state?.voters }));
  });
  const picks = sending?.choice ?? standing(taken, ctx.state[blockId]?.voters, meId);

  function press(option: number) {
    // A second press can come before the first has drawn anything.
    const latest = held.read<{ choice: number[] }>(sendingName)?.choice ?? picks;
    if (block.type === 'poll') choose(pressed(latest, option, block.multiple));
    else if (latest.length === 0) choose([option]);
  }

  return { picks, isSending: Boolean(sending), press };
}

/** What the person has voted for. If the server names no voters, only this phone knows. */
function standing(taken: Taken | null, voters: Voters | undefined, meId: string): number[] {
  if (taken && (!voters || taken.voters === voters)) return taken.picks;
  return (voters ?? []).flatMap((ids, option) => (ids.includes(meId) ? option : []));
}

function pressed(picks: number[], option: number, multiple = false): number[] {
  if (picks.includes(option)) return multiple ? picks.filter((pick) => pick !== option) : [];
  return multiple ? [...picks, option] : [option];
}
