/*
 * Runs each change to a connection or a request the same way: mark its part of the list as busy,
 * send the call, show a toast and reload the overview. Parts are named by the ids that the list's
 * entries carry, so a row finds its own state in the busy set. Removing asks for confirmation
 * first.
 */
import type { Connection, ConnectionRequest } from '#/core/records/integrations';
import { askAlert } from '#/platform/alert';
import { useBusyRows } from '#/ui/busyRows';
import { useToast } from '#/ui/toast';
import { useConnectionsApi } from './api';
import { withEnabled } from './connection';
import { partId } from './entries';

/** Changes connections. Each part of their list is busy by itself. */
export function useChanges(reload: () => Promise<void>) {
  const api = useConnectionsApi();
  const toast = useToast();
  const { busy, run } = useBusyRows();

  const change = (part: string, work: () => Promise<void>, done: string) =>
    run(part, async () => {
      // A failing call skips both the message and the reload. The reload is awaited as well, so
      // the work on a part isn't over before the new overview has been asked for and has come.
      await work();
      toast.show(done);
      await reload();
    });

  const setEnabled = async (connection: Connection, enabled: boolean) => {
    // All settings go back together: older ones would undo what somebody changed meanwhile.
    const { connections } = await api.overview();
    // If the fresh overview no longer has the connection, the record on screen is sent instead.
    const current = connections.find(({ id }) => id === connection.id) ?? connection;
    await api.update(connection.id, withEnabled(current, enabled));
  };

  return {
    /** Which entries are being changed, by their ids. */
    busy,
    decide: ({ id, connectionName }: ConnectionRequest, grants: boolean, agent = 'The agent') =>
      change(
        partId(id),
        () => api.decide(id, grants ? 'grant' : 'decline'),
        grants ? `${agent} has ${connectionName}` : 'Declined',
      ),
    toggle: (connection: Connection, enabled: boolean) =>
      change(
        partId(connection.id, 'start'),
        () => setEnabled(connection, enabled),
        enabled ? `${connection.name} is on` : `${connection.name} is off: no run gets it`,
      ),
    revoke: ({ id, name }: Connection, agentId: string, agent = 'The agent') =>
      change(partId(id, agentId), () => api.revoke(id, agentId), `${agent} no longer has ${name}`),
    askToRemove: ({ id, name }: Connection) =>
      askAlert({
        title: `Remove ${name}?`,
        message: "It's taken from every agent that has it.",
        buttons: [
          { text: 'Cancel', style: 'cancel' },
          {
            text: 'Remove',
            style: 'destructive',
            // Marked on the end part, because the remove button sits there.
            onPress: () => change(partId(id, 'end'), () => api.remove(id), `${name} is removed`),
          },
        ],
      }),
  };
}
