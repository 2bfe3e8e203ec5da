import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';
import type { WorkspaceEvent } from '#/core/records/events';
import type { Automation } from '#/core/records/integrations';
import type { RunStatus } from '#/core/records/runs';
import { featureError } from '#/core/server/features';
import { useSourceValue } from '#/core/source';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { perSignIn } from '#/core/workspace/perSignIn';
import { createShared } from '#/core/workspace/shared';
import { isForeground, onForeground } from '#/platform/appState';
import { createAutomationsApi } from './api';

const POLL_MS = 30_000;

/** The automations of the active workspace: one list for as long as the sign-in stays. */
export const useAutomationsPlace = perSignIn((server, token, workspaceId) => {
  const api = createAutomationsApi(server, token, workspaceId);
  let asking = false;
  const list = createShared(async () => {
    asking = true;
    try {
      return await api.list();
    } finally {
      asking = false;
    }
  }, 400);
  onWorkspaceEvent((event) => {
    if (tellsOfRun(event, list.current().value ?? [])) list.outdate();
  });
  return {
    api,
    list,
    /** Loads the list again, unless that is on its way. */
    poll() {
      if (!asking) list.refresh();
    },
  };
});

/** The automations that the member can see, in the server's order. Only for servers that have automations. */
export function useAutomations() {
  const { list, poll } = useAutomationsPlace();
  const { automations, failure } = useSourceValue(list, ({ value, current, failure }) => ({
    // That there are none is said only while it is certain.
    automations: value?.length || current ? value : undefined,
    failure,
  }));
  usePoll(poll);
  return {
    /** Absent until the server has told. They stay when a later load fails. */
    automations,
    /** Why the last load failed. */
    error: useWorkspaceValue((now) => failure && featureError(failure.error, now, 'automations')),
    refresh: list.refresh,
  };
}

/** No event tells of a schedule: it is asked for whenever the screen comes to the front, and again while it is. */
function usePoll(poll: () => void) {
  const focused = useIsFocused();
  useEffect(() => {
    if (!focused) return;
    let timer: ReturnType<typeof setInterval> | undefined;
    const follow = (inFront: boolean) => {
      clearInterval(timer);
      if (!inFront) return;
      poll();
      timer = setInterval(poll, POLL_MS);
    };
    follow(isForeground());
    const stop = onForeground(follow);
    return () => {
      clearInterval(timer);
      stop();
    };
  }, [focused, poll]);
}

const UNDER_WAY: RunStatus[] = ['approval', 'queued', 'running'];

/** The agent's run that an event says has ended, however it did. */
export function endedRun(event: WorkspaceEvent): string | undefined {
  return event.type === 'run.updated' && !UNDER_WAY.includes(event.run.status) ? event.run.id : undefined;
}

function tellsOfRun(event: WorkspaceEvent, automations: Automation[]): boolean {
  if (event.type === 'message.created') return event.message.system?.event === 'automation_run';
  const ended = endedRun(event);
  return ended !== undefined && automations.some(({ lastRun }) => lastRun?.runId === ended);
}
