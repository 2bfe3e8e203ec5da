import { useIsFocused } from 'expo-router';
import { type Loaded, useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import type { AgentTransfer } from '#/core/records/agentSetup';
import { serverHas } from '#/core/server/features';
import { useComingBack } from '#/core/workspace/comingBack';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useOwnershipApi } from './api';

/** The agents that are offered to the person. No event tells of them: they are asked for whenever the person comes. */
export function useOffers(): Loaded<AgentTransfer[]> {
  const api = useOwnershipApi();
  const ready = useWorkspaceValue((workspace) => {
    return workspace.state.ready && serverHas(workspace, 'agent-ownership');
  });
  const offers = useLoaded(ready ? 'offers' : null, async () => {
    const transfers = await api.transfers();
    return transfers.filter(({ canAccept }) => canAccept);
  });
  useOnChange(useIsFocused(), (focused) => {
    if (focused) offers.reload();
  });
  useComingBack(offers.reload);
  return offers;
}
