import { useEffect, useEffectEvent, useState } from 'react';
import { useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import { usePages } from '#/core/pages';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import type { createAutomationsApi } from '../api';
import { endedRun, useAutomationsPlace } from '../automations';

const PAGE = 20;

/** One automation and its runs, the newest first. */
export function useAutomation(id: string) {
  const { api, list } = useAutomationsPlace();
  const loaded = useLoaded(id, api.get);
  const runs = usePages(id, runsFrom(api));
  const reload = () => Promise.all([loaded.reload(), runs.reload()]);

  // Whoever comes from the list has seen it already.
  const [listed] = useState(() => list.current().value?.find((one) => one.id === id));
  useOnChange(loaded.value, (now) => {
    if (now) list.change((all) => all.map((one) => (one.id === id ? now : one)));
  });

  const follow = useEffectEvent((ended: string | undefined) => {
    if (!ended || !runs.items?.some(({ runId, status }) => runId === ended && status === 'pending')) return;
    loaded.reloadWithin(400);
    runs.reloadWithin(400);
  });
  useEffect(() => onWorkspaceEvent((event) => follow(endedRun(event))), []);

  // The two are asked for one by one: a run may begin or end in between.
  const lastRun = loaded.value?.lastRun;
  const same = runs.items?.find((run) => run.id === lastRun?.id);
  const missed = lastRun && runs.items && same?.status !== lastRun.status;
  useOnChange(missed ? `${lastRun.id} ${lastRun.status}` : undefined, (news) => {
    if (news) reload();
  });

  return {
    automation: loaded.value ?? (loaded.gone ? undefined : listed),
    error: loaded.error,
    runs,
    reload,
    /** Shows what an action answered. */
    show: loaded.show,
    async remove() {
      await api.remove(id);
      list.change((all) => all.filter((one) => one.id !== id));
    },
    api,
  };
}

export type ShownAutomation = ReturnType<typeof useAutomation>;

const runsFrom =
  (api: ReturnType<typeof createAutomationsApi>) => async (automationId: string, before?: string) => {
    const { runs, more } = await api.runs({ automationId, before, limit: PAGE });
    return { items: runs, next: more ? runs.at(-1)?.createdAt : undefined };
  };
