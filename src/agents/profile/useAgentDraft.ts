import { useState } from 'react';
import { doubtAfter } from '#/core/workspace/buses';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { useToast } from '#/ui/toast';
import {
  type Agent,
  type AgentDraft,
  bodyOf,
  type DraftErrors,
  type Edits,
  errorsAfter,
  errorsFrom,
  type Field,
  fieldsOf,
  NAMELESS,
  pick,
  SAVE_GROUPS,
  savedSettings,
  without,
} from './draft';

interface Draft {
  edits: Edits;
  /** What was saved of them when they began: something else by then is somebody else's. */
  begun: Edits;
  errors: DraftErrors;
}

const OVERTAKEN = 'Somebody else has changed this meanwhile. Yours is kept: save it again to replace theirs.';

export type DraftEditor = ReturnType<typeof useAgentDraft>;

/** One agent's settings while they are edited. They outlive a change of tabs. */
export function useAgentDraft(agent: Agent) {
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const { busy, run } = useBusy();
  const saved = savedSettings(agent);
  const [{ edits, begun, errors }, setDraft] = useState<Draft>({ edits: {}, begun: {}, errors: {} });
  const setEdits = (next: (now: Edits) => Edits) => setDraft((now) => ({ ...now, edits: next(now.edits) }));

  const changed = without(edits, saved);
  // An edit that has become the saved value ends, so that what others save later shows. Not during a save: then
  // the saved value is about to change, and whoever typed the old one again wants it back.
  if (!busy && changed !== edits) setEdits(() => changed);

  const fail = (problem: DraftErrors, fields: readonly Field[], sent: Edits) => {
    toast.fail(Object.values(problem)[0]);
    // The general ones stand on Overview, where those of another tab would seem to be about its fields.
    if (problem.general && fields !== SAVE_GROUPS.overview) return;
    // What was typed since says something else than what was refused.
    setDraft((now) => ({ ...now, errors: errorsAfter(problem, pick(without(now.edits, sent), fields)) }));
  };

  const save = async (fields: readonly Field[]) => {
    const sent = pick(changed, fields);
    if (fieldsOf(sent).length === 0) return;
    if (sent.name?.trim() === '') return fail(NAMELESS, fields, sent);
    const before = pick(begun, fieldsOf(sent));
    if (fieldsOf(without(before, saved)).length > 0) {
      // Said once: from then on that is what the person goes on from.
      setDraft((now) => ({ ...now, begun: { ...now.begun, ...pick(saved, fields) } }));
      toast.fail(OVERTAKEN);
      return;
    }
    setDraft((now) => ({ ...now, errors: {} }));
    const { api, upsertMember } = workspaceNow();
    try {
      const answer = api.updateAgent(agent.id, bodyOf(sent));
      await upsertMember(answer);
      const taken = (await answer) as Agent;
      setDraft((now) => ({
        ...now,
        edits: without(now.edits, sent),
        begun: { ...now.begun, ...pick(savedSettings(taken), fields) },
      }));
      toast.show(`Saved ${taken.displayName}`);
    } catch (error) {
      doubtAfter(error);
      fail(errorsFrom(error), fields, sent);
    }
  };

  return {
    /** What the fields show. */
    values: { ...saved, ...edits } as AgentDraft,
    errors,
    saving: busy,
    /** Those of the fields that aren't saved. */
    dirty: (fields: readonly Field[]) => fields.filter((field) => field in changed),
    /** Changes some fields, and takes back what was wrong with them. */
    set: (fields: Edits) =>
      setDraft((now) => ({
        edits: { ...now.edits, ...fields },
        begun: {
          ...pick(saved, fieldsOf(fields)),
          ...pick(now.begun, fieldsOf(now.edits)),
        },
        errors: errorsAfter(now.errors, fields),
      })),
    reset: (fields: readonly Field[]) =>
      setDraft((now) => ({ ...now, edits: without(now.edits, pick(now.edits, fields)), errors: {} })),
    save: (fields: readonly Field[]) => run(() => save(fields)),
  };
}
