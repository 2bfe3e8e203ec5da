import { memoized } from '#/core/memoized';
import type { Run } from '#/core/records/runs';
import type { Gateway } from '#/core/records/workspace';
import type { WorkspaceContext } from '#/core/workspace/context';
import { groupsOf } from '#/core/workspace/derived';

const FRESH = 6 * 3_600_000;
const MOST_REPLIES = 3;

type Runs = ReadonlyMap<string, Run>;
type Computers = ReadonlyMap<string, Gateway>;

export interface AgentReply extends Run {
  replyMessageId: string;
}

/** The newest answers of agents to the person, while they are fresh and their conversation has news. */
export function freshReplies(): (
  workspace: Pick<WorkspaceContext, 'state' | 'me'>,
  now: Date,
) => AgentReply[] {
  const answers = groupsOf<Run, AgentReply[]>(
    (run) => isAnswer(run) && run.requestedBy,
    (runs) => runs.filter(isAnswer).sort(lastFinishedFirst),
  );
  return ({ state, me }, now) =>
    (answers(state.runs).get(me.id) ?? [])
      .filter(({ roomId }) => (state.conversations.get(roomId)?.unread ?? 0) > 0)
      .filter(({ finishedAt, createdAt }) => now.getTime() - Date.parse(finishedAt ?? createdAt) < FRESH)
      .slice(0, MOST_REPLIES);
}

function isAnswer(run: Run): run is AgentReply {
  const { status, replyMessageId, ephemeral } = run;
  return status === 'succeeded' && Boolean(replyMessageId) && !ephemeral;
}

function lastFinishedFirst(a: Run, b: Run): number {
  const [first, second] = [a.finishedAt ?? '', b.finishedAt ?? ''];
  return first > second ? -1 : Number(first < second);
}

export interface WaitedFor {
  computer: Gateway;
  /** How many runs wait until it is back. */
  runs: number;
}

/** The person's own computers that are offline while agents should work there. */
export function waitedFor(computers: Computers, runs: Runs, meId: string): WaitedFor[] {
  return waiting(ownOffline(computers, meId), queuedAt(runs));
}

const waiting = memoized((offline: Gateway[], queued: ReadonlyMap<string, number>) =>
  offline
    .map((computer): WaitedFor => ({ computer, runs: queued.get(computer.id) ?? 0 }))
    .filter(({ runs }) => runs > 0),
);

const ownOffline = memoized((computers: Computers, meId: string) =>
  [...computers.values()].filter(({ online, ownerMemberId }) => !online && ownerMemberId === meId),
);

/** How many runs wait for each computer. */
const queuedAt = groupsOf<Run, number>(
  ({ status, gatewayId }) => status === 'queued' && gatewayId,
  ({ length }) => length,
);
