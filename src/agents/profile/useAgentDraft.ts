import { useState } from 'react';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { useToast } from '#/ui/toast';
import {
  type Agent,
  type AgentDraft,
  bodyOf,
  type DraftErrors,
  type Edits,
  errorsFrom,
  type Field,
  NAMELESS,
  pick,
  SAVE_GROUPS,
  savedSettings,
  without,
} from './draft';

export type DraftEditor = ReturnType<typeof useAgentDraft>;

/** One agent's settings while they are edited. They outlive a change of tabs. */
export function useAgentDraft(agent: Agent) {
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const { busy, run } = useBusy();
  const saved = savedSettings(agent);
  const [edits, setEdits] = useState<Edits>({});
  const [errors, setErrors] = useState<DraftErrors>({});

  const changed = without(edits, saved);
  // An edit that has become the saved value ends, so that what others save later shows. Not during a save: then
  // the saved value is about to change, and whoever typed the old one again wants it back.
  if (!busy && changed !== edits) setEdits(changed);

  const fail = (problem: DraftErrors, fields: readonly Field[]) => {
    toast.fail(Object.values(problem)[0]);
    // The general ones stand on Overview, where those of another tab would seem to be about its fields.
    if (!problem.general || fields === SAVE_GROUPS.overview) setErrors(problem);
  };

  const save = async (fields: readonly Field[]) => {
    const sent = pick(changed, fields);
    if (Object.keys(sent).length === 0) return;
    if (sent.name?.trim() === '') return fail(NAMELESS, fields);
    setErrors({});
    const { api, upsertMember } = workspaceNow();
    try {
      const answer = await api.updateAgent(agent.id, bodyOf(sent));
      upsertMember(answer);
      setEdits((now) => without(now, sent));
      toast.show(`Saved ${answer.displayName}`);
    } catch (error) {
      fail(errorsFrom(error), fields);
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
    set: (fields: Edits) => {
      setEdits((now) => ({ ...now, ...fields }));
      setErrors((now) => ({
        ...now,
        ...('name' in fields && { name: undefined, general: undefined }),
        ...('handle' in fields && { handle: undefined, general: undefined }),
        ...('gatewayId' in fields && { computer: undefined }),
      }));
    },
    reset: (fields: readonly Field[]) => {
      setEdits((now) => without(now, pick(now, fields)));
      setErrors({});
    },
    save: (fields: readonly Field[]) => run(() => save(fields)),
  };
}
