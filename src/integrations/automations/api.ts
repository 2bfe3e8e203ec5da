/*
 * Makes the calls about automations for one server, token and workspace. Answers that carry data
 * go through `read` with a check of their shape, while deleting and running use `send` and name no
 * check.
 */
import { listOf, orElse, recordOf, text, withId } from '#/core/records/check';
import type { Automation, AutomationRun, AutomationRunsPage } from '#/core/records/integrations';
import { callsTo, query } from '#/core/server/calls';

export function createAutomationsApi(server: string, token: string | null, workspaceId: string | null) {
  const { read, send } = callsTo(server, token, workspaceId);
  // Encoding keeps an id within one segment of the path: `a/b` becomes `a%2Fb`.
  const at = (id: string) => `/api/automations/${encodeURIComponent(id)}`;
  return {
    list: () => read(listOf(asAutomation), 'GET', '/api/automations'),
    get: (id: string) => read(asAutomation, 'GET', at(id)),
    remove: (id: string) => send('DELETE', at(id)),
    /** With `tryOnce` the answer stays in the automation's history. */
    run: (id: string, tryOnce = false) => send('POST', `${at(id)}/run`, { tryOnce }),
    pause: (id: string) => read(asAutomation, 'POST', `${at(id)}/pause`, {}),
    resume: (id: string) => read(asAutomation, 'POST', `${at(id)}/resume`, {}),
    /** The newest first, or those before a moment. */
    runs: (asked: { automationId?: string; before?: string; limit?: number }) =>
      read(asRuns, 'GET', `/api/automations/runs${query(asked)}`),
  };
}

/**
 * Only these three fields are checked here. A missing name or time zone falls back to an empty
 * text, while `id` has no fallback.
 */
const asAutomation = recordOf<Automation>({
  id: text,
  name: orElse(text, ''),
  timeZone: orElse(text, ''),
});
const asRuns = recordOf<AutomationRunsPage>({ runs: listOf(withId<AutomationRun>) });
