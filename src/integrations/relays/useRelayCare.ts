import { useState } from 'react';
import type { Relay, RelayEvent } from '#/core/records/integrations';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusyRows } from '#/ui/busyRows';
import { toggled } from '#/ui/controls/choice';
import { useToast } from '#/ui/toast';
import { useBotsApi } from './api';
import { withEvent } from './events';
import { forgetRelayProfiles, messageRelay } from './profiles';
import { useRelays } from './relays';

export type RelayCare = ReturnType<typeof useRelayCare>;

/** The relays that the member manages, and what can be done with them. All of it outlives their rows. */
export function useRelayCare() {
  const api = useBotsApi();
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const { busy, run } = useBusyRows();
  const [opened, setOpened] = useState<string[]>([]);
  const { value, error, reload, change } = useRelays();

  const put = (relay: Relay) => {
    forgetRelayProfiles();
    change((all) => all.map((one) => (one.id === relay.id ? relay : one)));
  };

  return {
    /** Absent until the server has told. */
    relays: value?.filter(({ kind }) => kind === 'custom'),
    error,
    reload,

    /** The relays that are being changed, or written to. */
    busy,
    /** Those whose activity shows. */
    opened,
    toggleActivity: (id: string) => setOpened((ids) => toggled(ids, id)),

    turn: ({ id, name }: Relay, on: boolean) =>
      run(id, async () => {
        put(await api.update(id, { disabled: !on }));
        toast.show(`${name} is ${on ? 'on' : 'off'}`);
      }),
    hear: (relay: Relay, event: RelayEvent, on: boolean) =>
      run(relay.id, async () => {
        // The events are written as a whole, and somebody else may have chosen others meanwhile.
        const now = (await api.list()).find(({ id }) => id === relay.id) ?? relay;
        const events = withEvent(now.events, event, on);
        put((await api.setEvents(relay.id, { ...now, events })).bot);
      }),
    remove: ({ id, name }: Relay) =>
      run(id, async () => {
        await api.remove(id);
        toast.show(`Deleted ${name}`);
        forgetRelayProfiles(id);
        change((all) => all.filter((one) => one.id !== id));
      }),
    message: (id: string) => run(id, () => messageRelay(workspaceNow(), id)),
  };
}
