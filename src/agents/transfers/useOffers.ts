/*
 * Gives screens one shared list of transfers per sign-in and workspace. It is connected only once
 * the workspace is ready and its server has the ownership feature.
 */
import { useIsFocused } from 'expo-router';
import { useOnChange } from '#/core/onChange';
import type { AgentTransfer } from '#/core/records/agentSetup';
import { callsTo } from '#/core/server/calls';
import { serverHas } from '#/core/server/features';
import { ownershipCalls } from '#/core/server/ownership';
import { useWorkspaceValue } from '#/core/workspace/context';
import { perSignIn } from '#/core/workspace/perSignIn';
import { createShared, type SharedList, useShared } from '#/core/workspace/shared';

const useAllOffers = perSignIn((server, token, workspaceId) => {
  const { transfers } = ownershipCalls(callsTo(server, token, workspaceId));
  return createShared(transfers);
});

/** The agents that are being handed over, as far as the person has to do with it. */
export function useOffers(): SharedList<AgentTransfer[]> {
  const all = useAllOffers();
  const ready = useWorkspaceValue(
    (workspace) => workspace.state.ready && serverHas(workspace, 'agent-ownership'),
  );
  // Without a source the hook still runs, which keeps the order of hooks the same on each render.
  const offers = useShared(ready ? all : undefined);
  // Coming into focus reloads the list; losing focus does nothing.
  useOnChange(useIsFocused(), (focused) => focused && offers.reload());
  return offers;
}
