import { useEffect, useReducer } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { RunTicket } from '#/content/runs/runTicket';
import type { Run } from '#/core/records/runs';
import { useWorkspaceValue } from '#/core/workspace/context';

/** How long a ticket stays once its run has succeeded. */
const SUCCESS_SHOWN_MS = 2500;

/** The agent work that a thread's root started. */
export function Tickets({ rootId, style }: { rootId: string; style?: StyleProp<ViewStyle> }) {
  const runs = useTickets(rootId);
  if (runs.length === 0) return null;
  return (
    <View style={[{ gap: 6 }, style]}>
      {runs.map((run) => (
        <RunTicket key={run.id} run={run} />
      ))}
    </View>
  );
}

/** The runs to show under a thread's root. Those that succeeded leave by themselves, shortly after. */
function useTickets(rootId: string): Run[] {
  const runs = useWorkspaceValue((workspace) => workspace.ticketsFor(rootId).filter(isShown));
  const [, readAgain] = useReducer((count: number) => count + 1, 0);
  const nextEnd = Math.min(...runs.map(shownUntil));

  useEffect(() => {
    if (!Number.isFinite(nextEnd)) return;
    const timer = setTimeout(readAgain, nextEnd + 50 - Date.now());
    return () => clearTimeout(timer);
  }, [nextEnd]);

  return runs;
}

function isShown(run: Run): boolean {
  return shownUntil(run) > Date.now();
}

function shownUntil(run: Run): number {
  if (run.status !== 'succeeded') return Number.POSITIVE_INFINITY;
  return run.finishedAt ? Date.parse(run.finishedAt) + SUCCESS_SHOWN_MS : Number.NEGATIVE_INFINITY;
}
