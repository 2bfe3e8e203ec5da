import { useEffect, useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';
import type { RelayProfile } from '#/core/records/integrations';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { openConversation } from '#/shell/navigation';

const FRESH_MS = 60_000;

const none: RelayProfile[] = [];

/** The last answer for each workspace. What is forgotten still shows until the next answer. */
const known = new Map<string, { at: number; relays: RelayProfile[] }>();
const changes = createBus();
let forgotten = 0;

/** The relays that everyone in the workspace sees. */
export function useRelayProfiles(): RelayProfile[] {
  const { api, place, offered } = useWorkspaceValue((workspace) => ({
    api: workspace.api,
    place: `${workspace.account.server}|${workspace.state.workspace.id}`,
    offered: serverHas(workspace, 'relay-dms'),
  }));
  const turn = useSyncExternalStore(changes.subscribe, () => forgotten);
  const relays = useSyncExternalStore(changes.subscribe, () => known.get(place)?.relays ?? none);

  useEffect(() => {
    if (!offered || Date.now() - (known.get(place)?.at ?? 0) < FRESH_MS) return;
    api.relays().then(
      (answer) => {
        // One from before they were forgotten is old news.
        if (turn !== forgotten) return;
        known.set(place, { at: Date.now(), relays: answer });
        changes.emit();
      },
      () => {},
    );
  }, [api, place, offered, turn]);

  return offered ? relays : none;
}

/** After a change to a relay: everyone who shows them asks again. */
export function forgetRelayProfiles(): void {
  for (const [place, { relays }] of known) known.set(place, { at: 0, relays });
  forgotten += 1;
  changes.emit();
}

/** Opens the person's conversation with a relay, which the server makes when there is none. */
export async function messageRelay(workspace: WorkspaceContext, relayId: string): Promise<void> {
  const open = [...workspace.state.conversations.values()].find(
    ({ purpose, relay, archivedAt }) => purpose === 'relay_dm' && relay?.id === relayId && !archivedAt,
  );
  if (open) return openConversation(open.id);
  const made = await workspace.api.openRelayDm(relayId);
  workspace.upsertConversation(made);
  openConversation(made.id);
}
