/*
 * Builds the requests for an agent's configuration versions, its evaluations and the directory
 * that configurations are copied from. Each call puts its path together with small helpers that
 * encode the ids, then passes it to read along with a check for the answer, or to send where no
 * answer is checked. Versions, applied versions and members have checks of their own kind;
 * evaluation and directory answers go through asGiven.
 */
import type { ConfigHistory, ConfigVersion } from '#/core/records/agentSetup';
import { asGiven, asMember, listOf, number, orElse, recordOf, text, word } from '#/core/records/check';
import type { Member } from '#/core/records/workspace';
import type { Calls, Fields } from './calls';

/** What an agent became with another version. */
export interface AppliedConfig {
  /**
   * The whole member record, so a caller can replace the one it holds without asking again.
   */
  agent: Member;
  /** What still has to be set up where it runs. */
  missing: { detail: string }[];
}

/**
 * Used for fields that an answer may lack: the fallback is an empty text or list, so screens
 * needn't test for absence.
 */
const words = orElse(text, '');
const names = orElse(listOf(text), []);
const asVersion = recordOf<ConfigVersion>({
  id: text,
  version: number,
  summary: words,
  changes: names,
  config: recordOf<ConfigVersion['config']>({
    runtime: word,
    accessLevel: word,
    template: words,
    skills: names,
  }),
});
/**
 * The list of versions has no fallback here, unlike the unpublished changes.
 */
const asHistory = recordOf<ConfigHistory>({ versions: listOf(asVersion), unpublished: names });
const asApplied = recordOf<AppliedConfig>({
  agent: asMember,
  missing: orElse(listOf(recordOf<AppliedConfig['missing'][number]>({ detail: text })), []),
});

/** Agents' configurations as published versions, with what tries them out and what copies them. */
export function agentConfigCalls({ send, read }: Calls) {
  // The rest is appended as it stands, so it brings its own leading slash and has its ids encoded
  // already.
  const agent = (id: string, rest = '') => `/api/agents/${encodeURIComponent(id)}${rest}`;
  // Adds the slash before the rest itself, unlike agent, and leaves the rest unencoded so that it
  // can carry a query.
  const config = (id: string, rest: string) => `/api/agent-configs/${encodeURIComponent(id)}/${rest}`;
  // Begins with a slash and ends without one, so parts can be chained: evals e1 and results r1
  // give /evals/e1/results/r1.
  const part = (name: string, id: string) => `/${name}/${encodeURIComponent(id)}`;

  return {
    versions: (agentId: string) => read(asHistory, 'GET', agent(agentId, '/config-versions')),
    /** `override`: why it is published although its evaluation hasn't passed. */
    publish: (agentId: string, summary: string, override?: string) =>
      read(asVersion, 'POST', agent(agentId, '/config-versions'), { summary, ...(override && { override }) }),
    /** Takes a version of the agent itself, or of the one that it was copied from. */
    apply: (agentId: string, versionId: string) =>
      read(asApplied, 'POST', agent(agentId, `${part('config-versions', versionId)}/apply`), {}),
    share: (agentId: string, shared: boolean) =>
      read(asMember, 'PUT', agent(agentId, '/config-sharing'), { shared }),

    // Patches the agent's own record, with examples as the only field in the body, so the answer
    // is a member.
    examples: (agentId: string, examples: unknown) => read(asMember, 'PATCH', agent(agentId), { examples }),
    evals: (agentId: string) => read(asGiven, 'GET', agent(agentId, '/evals')),
    // A case id decides between the two: with one the existing case is written over by PUT,
    // without one POST adds a new case.
    saveCase: (agentId: string, fields: Fields, caseId?: string) =>
      caseId
        ? read(asGiven, 'PUT', agent(agentId, part('eval-cases', caseId)), fields)
        : read(asGiven, 'POST', agent(agentId, '/eval-cases'), fields),
    removeCase: (agentId: string, caseId: string) =>
      send('DELETE', agent(agentId, part('eval-cases', caseId))),
    runEval: (agentId: string) => read(asGiven, 'POST', agent(agentId, '/evals'), {}),
    cancelEval: (agentId: string, evalId: string) =>
      send('POST', agent(agentId, `${part('evals', evalId)}/cancel`), {}),
    // Addresses one result within one evaluation. The note goes along even when none is given, as
    // an empty text.
    review: (agentId: string, evalId: string, resultId: string, passed: boolean, note = '') =>
      read(asGiven, 'POST', agent(agentId, `${part('evals', evalId)}${part('results', resultId)}/review`), {
        passed,
        note,
      }),
    gate: (agentId: string, on: boolean) => read(asGiven, 'PUT', agent(agentId, '/eval-gate'), { on }),

    directory: () => read(asGiven, 'GET', '/api/agent-directory'),
    // Without a gateway the query is left off altogether, rather than sent empty.
    check: (configId: string, gatewayId?: string) =>
      read(
        asGiven,
        'GET',
        config(configId, gatewayId ? `check?gatewayId=${encodeURIComponent(gatewayId)}` : 'check'),
      ),
    copy: (configId: string, fields: Fields) => read(asGiven, 'POST', config(configId, 'copy'), fields),
  };
}
