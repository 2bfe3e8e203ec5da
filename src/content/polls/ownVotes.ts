import { createBus } from '#/core/bus';
import type { PollOptionId } from '#/core/records/polls';

/*
 * What people on this phone picked in anonymous polls, where the server names no voters. It is kept per member: the
 * next person to sign in must not see it.
 */

const changes = createBus();
const votes = new Map<string, { turn: number; mine: readonly PollOptionId[] }>();
let lastTurn = 0;

export const onOwnVotes = changes.subscribe;

export function ownVote(key: string): readonly PollOptionId[] | undefined {
  return votes.get(key)?.mine;
}

/**
 * A number for what a call tells of a person's vote. A call that only asks takes it before it starts: if the
 * person votes meanwhile, the answer to that has a higher number and stays.
 */
export function nextTurn(): number {
  lastTurn += 1;
  return lastTurn;
}

export function rememberVote(
  key: string,
  mine: readonly PollOptionId[] | undefined,
  turn = nextTurn(),
): void {
  if (!mine || turn < (votes.get(key)?.turn ?? 0)) return;
  votes.set(key, { turn, mine });
  changes.emit();
}
