import { memoized } from '#/core/memoized';
import type { Run } from '#/core/records/runs';
import type { Gateway } from '#/core/records/workspace';
import type { WorkspaceContext } from '#/core/workspace/context';

const FRESH = 6 * 3_600_000;
const MOST_REPLIES = 3;

type Runs = ReadonlyMap<string, Run>;

export interface AgentReply extends Run {
  replyMessageId: string;
}

/** The newest answers of agents to the person, while they are fresh and their conversation has news. */
export function freshReplies(): (workspace: Pick<WorkspaceContext, 'state' | 'me'>) => AgentReply[] {
  const answers = memoized((runs: Runs, meId: string) =>
    [...runs.values()].filter((run) => isAnswerTo(run, meId)).sort(lastFinishedFirst),
  );
  return ({ state, me }) =>
    answers(state.runs, me.id)
      .filter(({ roomId }) => (state.conversations.get(roomId)?.unread ?? 0) > 0)
      .filter(({ finishedAt, createdAt }) => Date.now() - Date.parse(finishedAt ?? createdAt) < FRESH)
      .slice(0, MOST_REPLIES);
}

function isAnswerTo(run: Run, meId: string): run is AgentReply {
  const { status, requestedBy, replyMessageId, ephemeral } = run;
  return status === 'succeeded' && requestedBy === meId && Boolean(replyMessageId) && !ephemeral;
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
export const waitedFor = memoized((computers: ReadonlyMap<string, Gateway>, runs: Runs, meId: string) => {
  const offline = [...computers.values()].filter(
    ({ online, ownerMemberId }) => !online && ownerMemberId === meId,
  );
  const queued = offline.length > 0 ? [...runs.values()].filter(({ status }) => status === 'queued') : [];
  return offline
    .map((computer): WaitedFor => {
      return { computer, runs: queued.filter(({ gatewayId }) => gatewayId === computer.id).length };
    })
    .filter((waited) => waited.runs > 0);
});
