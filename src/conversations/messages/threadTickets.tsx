import { View } from 'react-native';
import { RunTicket } from '#/content/runs/runTicket';
import { useTickets } from './tickets';

/** The agent work in a thread, under its last reply. */
export function ThreadTickets({ rootId }: { rootId: string }) {
  const runs = useTickets(rootId);
  if (runs.length === 0) return null;
  return (
    <View style={{ gap: 6, paddingHorizontal: 16, paddingTop: 8 }}>
      {runs.map((run) => (
        <RunTicket key={run.id} run={run} />
      ))}
    </View>
  );
}
