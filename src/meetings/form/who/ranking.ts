import { useLoaded } from '#/core/loaded';
import type { PastHuddle } from '#/core/records/meetings';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useMeetingsApi } from '../../api';

/** The people that this person huddles with, the most frequent first. */
export function useRanking(): string[] {
  const api = useMeetingsApi();
  const meId = useWorkspaceValue(({ me }) => me.id);
  // Nobody changes places while somebody is being chosen.
  const { value } = useLoaded('history', () => api.history(), { fixed: true });
  return value ? rankingOf(value.huddles, meId) : [];
}

export function rankingOf(huddles: Pick<PastHuddle, 'people'>[], meId: string): string[] {
  const counts = new Map<string, number>();
  for (const id of huddles.flatMap(({ people }) => people)) {
    if (id !== meId) counts.set(id, (counts.get(id) ?? 0) + 1);
  }
  return [...counts].sort(([, a], [, b]) => b - a).map(([id]) => id);
}
