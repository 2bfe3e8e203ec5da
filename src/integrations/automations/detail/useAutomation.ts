import { useState } from 'react';
import { useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import { usePages } from '#/core/pages';
import type { Automation } from '#/core/records/integrations';
import { useWorkspaceValue } from '#/core/workspace/context';
import { createTries } from '#/core/workspace/once';
import { hasEnded } from '#/core/workspace/rules';
import { useToast } from '#/ui/toast';
import type { createAutomationsApi } from '../api';
import { useAutomationsPlace } from '../automations';

const PAGE = 20;

/** One automation and its runs, the newest first. */
export function useAutomation(id: string) {
  const { api, list } = useAutomationsPlace();
  const loaded = useLoaded(id, api.get);
  const runs = usePages(id, runsFrom(api));
  const reload = () => Promise.all([loaded.reload(), runs.reload()]);

  const toast = useToast();
  const [pulls, setPulls] = useState(0);
  // Only a person who pulled is told that loading failed: after "is running" it would read as if nothing ran.
  useOnChange(pulls, () => runs.items && runs.error && toast.fail(runs.error));

  // The list that the person comes from has the automation already.
  const [listed] = useState(() => list.current().value?.find((one) => one.id === id));
  const putInList = (now: Automation) => list.change((all) => all.map((one) => (one.id === id ? now : one)));
  useOnChange(loaded.value, (now) => now && putInList(now));

  // The workspace may hear of a run's end before a page arrives on which that run still goes on.
  const ended = useWorkspaceValue(({ state }) => {
    const going = runs.items?.filter(({ status }) => status === 'pending') ?? [];
    const works = going.flatMap(({ runId }) => state.runs.get(runId ?? '') ?? []);
    return works
      .filter(hasEnded)
      .map((work) => work.id)
      .join(' ');
  });
  useOnChange(ended, (some) => {
    if (!some) return;
    loaded.reloadWithin(400);
    runs.reloadWithin(400);
  });

  // The automation and its runs are loaded one by one: a run may begin or end in between.
  const lastRun = loaded.value?.lastRun;
  const same = runs.items?.find((run) => run.id === lastRun?.id);
  const missed = lastRun && runs.items && same?.status !== lastRun.status;
  useOnChange(missed ? `${lastRun.id} ${lastRun.status}` : undefined, (news) => {
    if (news) reload();
  });

  const meId = useWorkspaceValue(({ me }) => me.id);
  const [once] = useState(() => createTries<Pick<typeof runs, 'items'>>());

  return {
    automation: loaded.gone ? undefined : (loaded.value ?? listed),
    error: loaded.error,
    runs,
    reload,
    async pull() {
      await reload();
      setPulls((count) => count + 1);
    },
    /** Shows what an action answered, in the list too: the person may have gone back to it meanwhile. */
    show(now: Automation) {
      loaded.show(now);
      putInList(now);
    },
    /** Has the automation run now, unless an earlier press did so and only its answer got lost. */
    setOff(tryOnce: boolean): Promise<unknown> {
      const trigger = tryOnce ? 'trial' : 'manual';
      return once<unknown>({
        asked: trigger,
        note: { items: runs.items },
        look: async ({ items: before }) =>
          (await api.runs({ automationId: id, limit: PAGE })).runs.find(
            (run) =>
              run.trigger === trigger &&
              run.triggeredBy === meId &&
              // Without the runs from before the first press, one that has ended may be an older one.
              (before ? !before.some((older) => older.id === run.id) : run.status === 'pending'),
          ),
        make: () => api.run(id, tryOnce),
      });
    },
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
