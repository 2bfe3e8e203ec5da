import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';
import { poll } from '#/core/polling';
import type { WorkspaceEvent } from '#/core/records/events';
import type { Automation } from '#/core/records/integrations';
import { featureError } from '#/core/server/features';
import { useSourceValue } from '#/core/source';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { perSignIn } from '#/core/workspace/perSignIn';
import { hasEnded } from '#/core/workspace/rules';
import { createShared } from '#/core/workspace/shared';
import { createAutomationsApi } from './api';

const POLL_MS = 30_000;

/** The automations of the active workspace: one list for as long as the sign-in stays. */
export const useAutomationsPlace = perSignIn((server, token, workspaceId) => {
  const api = createAutomationsApi(server, token, workspaceId);
  let asking: Promise<Automation[]> | undefined;
  const list = createShared(() => {
    asking = api.list().finally(() => {
      asking = undefined;
    });
    return asking;
  }, 400);
  onWorkspaceEvent((event) => {
    if (tellsOfRun(event, list.current().value ?? [])) list.outdate();
  });
  return {
    api,
    list,
    /** Loads the list again, unless that is on its way. Ends when it has, and never fails. */
    async reload() {
      if (!asking) list.refresh();
      await asking?.catch(() => {});
    },
  };
});

/** The automations that the member can see, in the server's order. Only for servers that have automations. */
export function useAutomations() {
  const { list, reload } = useAutomationsPlace();
  const { automations, failure } = useSourceValue(list, ({ value, current, failure }) => ({
    // An empty list counts only while it is certain to be current.
    automations: value?.length || current ? value : undefined,
    failure,
  }));
  usePoll(reload);
  return {
    /** Absent until the server has told. They stay when a later load fails. */
    automations,
    /** Why the last load failed. */
    error: useWorkspaceValue((now) => failure && featureError(failure.error, now, 'automations')),
    reload,
  };
}

/** No event tells of a schedule, so we ask whenever the screen comes to the front, and again while it is. */
function usePoll(ask: () => void) {
  const focused = useIsFocused();
  useEffect(() => {
    if (!focused) return;
    return poll(ask, POLL_MS);
  }, [focused, ask]);
}

function tellsOfRun(event: WorkspaceEvent, automations: Automation[]): boolean {
  if (event.type === 'message.created') return event.message.system?.event === 'automation_run';
  if (event.type !== 'run.updated' || !hasEnded(event.run)) return false;
  return automations.some(({ lastRun }) => lastRun?.runId === event.run.id);
}
