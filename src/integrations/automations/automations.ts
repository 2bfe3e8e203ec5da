import { useEffect, useEffectEvent } from 'react';
import { useLoaded } from '#/core/loaded';
import type { WorkspaceEvent } from '#/core/records/events';
import type { Automation } from '#/core/records/integrations';
import type { Calls } from '#/core/server/calls';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useCalls } from '#/core/workspace/calls';
import { onForeground } from '#/platform/appState';

const POLL_MS = 30_000;

export function createAutomationsApi({ list }: Calls) {
  return { list: () => list<Automation>('GET', '/api/automations') };
}

/** The automations that the member can see, kept current; absent until the server has told. */
export function useAutomations(): Automation[] | undefined {
  const api = createAutomationsApi(useCalls());
  const { value, reload, reloadAfter } = useLoaded('automations', api.list);
  const follow = useEffectEvent((event: WorkspaceEvent) => {
    if (tellsOfRun(event, value ?? [])) reloadAfter(400);
  });
  useEffect(() => {
    const timer = setInterval(reload, POLL_MS);
    const stops = [
      onWorkspaceEvent(follow),
      onForeground((active) => {
        if (active) reload();
      }),
    ];
    return () => {
      clearInterval(timer);
      for (const stop of stops) stop();
    };
  }, [reload]);
  return value;
}

const UNDER_WAY = ['queued', 'approval', 'running'];

function tellsOfRun(event: WorkspaceEvent, automations: Automation[]): boolean {
  if (event.type === 'message.created') return event.message.system?.event === 'automation_run';
  if (event.type !== 'run.updated' || UNDER_WAY.includes(event.run.status)) return false;
  return automations.some(({ lastRun }) => lastRun?.runId === event.run.id);
}
