import { useEffect } from 'react';
import { createBus } from '#/core/bus';
import type { RelayProfile } from '#/core/records/integrations';
import { conversationCalls } from '#/core/server/api/conversations';
import { callsTo } from '#/core/server/calls';
import { serverHas } from '#/core/server/features';
import { reasonOf } from '#/core/server/reason';
import { useSourceValue } from '#/core/source';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { perSignIn } from '#/core/workspace/perSignIn';
import { createShared, type Shared } from '#/core/workspace/shared';
import { openComing, openConversation } from '#/ui/navigation';

/** No event tells of a change to a relay: a screen that opens reloads a list older than this. */
const FRESH_MS = 60_000;

type State = ReturnType<Shared<RelayProfile[]>['current']>;

const none: RelayProfile[] = [];
const noRelays: State = { value: none, current: true };
/** Servers without such profiles are never asked for them. */
const nowhere = { current: () => noRelays, subscribe: () => () => {} };

const changes = createBus<(profiles: RelayProfile[]) => RelayProfile[]>();

const usePlace = perSignIn((server, token, workspaceId) => {
  const { relays } = conversationCalls(callsTo(server, token, workspaceId));
  let askedAt = 0;
  const profiles = createShared(() => {
    askedAt = Date.now();
    return relays();
  }, 0);
  changes.subscribe((edit) => {
    profiles.change(edit);
    profiles.outdate();
  });
  return {
    profiles,
    renew() {
      if (Date.now() - askedAt >= FRESH_MS) profiles.outdate();
    },
  };
});

function useProfiles<T>(selector: (state: State) => T): T {
  const offered = useWorkspaceValue((workspace) => serverHas(workspace, 'relay-dms'));
  const { profiles, renew } = usePlace();
  const selected = useSourceValue<State, T>(offered ? profiles : nowhere, selector);
  useEffect(() => {
    if (offered) renew();
  }, [offered, renew]);
  return selected;
}

/** The relays that everyone in the workspace sees. */
export function useRelayProfiles(): RelayProfile[] {
  return useProfiles(({ value }) => value ?? none);
}

/** One of these relays. */
export function useRelayProfile(id: string) {
  return useProfiles(({ value, current, failure }) => {
    const relay = value?.find((one) => one.id === id);
    return {
      relay,
      /** The relay was turned off or deleted. With neither `relay` nor `gone`, that isn't known yet. */
      gone: !relay && current,
      /** Why it isn't known. */
      error: relay || !failure ? undefined : reasonOf(failure.error),
    };
  });
}

/** Called after a change to a relay. Screens that show relays load them again, and drop a deleted one. */
export function forgetRelayProfiles(deletedId?: string): void {
  changes.emit((profiles) => profiles.filter(({ id }) => id !== deletedId));
}

/** Opens the person's conversation with a relay, which the server makes when there is none. */
export async function messageRelay(workspace: WorkspaceContext, relayId: string): Promise<void> {
  const open = [...workspace.state.conversations.values()].find(
    ({ purpose, relay, archivedAt }) => purpose === 'relay_dm' && relay?.id === relayId && !archivedAt,
  );
  if (open) return openConversation(open.id);
  await openComing(workspace, workspace.api.openRelayDm(relayId));
}
