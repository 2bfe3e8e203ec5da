import type { Run } from '#/core/records/runs';
import type { CostlyRun } from '#/core/records/usage';
import { workedMs } from '../agents/rests';
import { perSpace, type Space } from '../state/space';

/** What one run used. It stays when the run, its agent and its place are long gone. */
export interface SpentRun extends Omit<CostlyRun, 'agentLabel' | 'place'> {
  agentId: string;
  agentName: string;
  personName: string;
  toolCalls: number;
}

export const spentIn = perSpace((): SpentRun[] => []);

/** Dollars for a million tokens read and written. */
const PRICES: Record<string, [read: number, written: number]> = {
  opus: [5, 25],
  sonnet: [3, 15],
  haiku: [1, 5],
};

const READ_PER_SECOND = 1200;
const WRITTEN_PER_SECOND = 50;

/** What a model uses in so many seconds. Only models with a price tell their cost. */
export function figuresFor(
  model: string,
  seconds: number,
): Pick<SpentRun, 'model' | 'costUsd' | 'inputTokens' | 'outputTokens' | 'seconds'> {
  const inputTokens = Math.round(seconds * READ_PER_SECOND);
  const outputTokens = Math.round(seconds * WRITTEN_PER_SECOND);
  const [read, written] = PRICES[model] ?? [null, null];
  const costUsd =
    read === null ? null : Math.round((inputTokens * read + outputTokens * written) / 100) / 10_000;
  return { model, seconds, inputTokens, outputTokens, costUsd };
}

/** What a run that is over has used, by its agent's model. */
export function spentBy(space: Space, run: Run): SpentRun | null {
  const worked = workedMs(space, run);
  if (worked === null || !run.startedAt) return null;
  const agent = space.members.get(run.agentMemberId);
  const seconds = Math.ceil(worked / 1000);
  const usual = agent?.agent?.runtime === 'codex' ? 'gpt-5.5-codex' : 'sonnet';
  return {
    runId: run.id,
    agentId: run.agentMemberId,
    agentName: agent?.displayName ?? '',
    requestedBy: run.requestedBy ?? null,
    personName: space.members.get(run.requestedBy ?? '')?.displayName ?? '',
    roomId: run.roomId,
    startedAt: run.startedAt,
    status: run.status,
    toolCalls: run.activity.filter(({ kind }) => kind === 'tool').length,
    ...figuresFor(agent?.agent?.model || usual, seconds),
  };
}
