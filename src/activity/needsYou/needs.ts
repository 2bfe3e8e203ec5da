import { memoized } from '#/core/memoized';
import type { Run } from '#/core/records/runs';
import type { Gateway } from '#/core/records/workspace';
import type { WorkspaceContext } from '#/core/workspace/context';
import { groupsOf } from '#/core/workspace/derived';
import type { WorkspaceState } from '#/core/workspace/state';

const FRESH = 6 * 3_600_000;
const MOST_REPLIES = 3;

type Runs = ReadonlyMap<string, Run>;
type Computers = ReadonlyMap<string, Gateway>;

export interface AgentReply extends Run {
  replyMessageId: string;
}

/** The newest answers of agents to the person, while they are fresh and not read yet. */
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
      .filter((run) => !wasRead(run, state))
      .slice(0, MOST_REPLIES);
}

function isAnswer(run: Run): run is AgentReply {
  const { status, replyMessageId, ephemeral } = run;
  return status === 'succeeded' && Boolean(replyMessageId) && !ephemeral;
}

/** Others may have written since: what is unread in the conversation needn't be the answer. */
function wasRead(
  run: AgentReply,
  { conversations, messages, readThreads, replies }: WorkspaceState,
): boolean {
  const { roomId, replyMessageId, createdAt, finishedAt } = run;
  const rootId = run.threadRootId ?? '';
  const answer = (replies.get(rootId) ?? messages.get(roomId))?.find(({ id }) => id === replyMessageId);
  // A run ends a moment after its answer was written.
  const written = answer?.createdAt ?? finishedAt ?? createdAt;
  return [conversations.get(roomId)?.lastReadAt, readThreads.get(rootId)].some(
    (until) => until && until >= written,
  );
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
