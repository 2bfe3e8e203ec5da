import { useState } from 'react';
import { doubtAfter } from '#/core/workspace/buses';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { type Form, useForm } from '#/ui/form';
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
  type SaveGroup,
  savedSettings,
  without,
} from './draft';

export type DraftEditor = ReturnType<typeof useAgentDraft>;

/** One agent's settings while they are edited. They outlive a change of tabs, and the app too. */
export function useAgentDraft(agent: Agent, canEdit: boolean) {
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const { busy, run } = useBusy();
  const [errors, setErrors] = useState<DraftErrors>({});
  const forms: Record<SaveGroup, Form<Edits>> = {
    overview: useGroup(agent, 'overview'),
    'runs-on': useGroup(agent, 'runs-on'),
    abilities: useGroup(agent, 'abilities'),
  };
  const all = Object.values(forms);
  const saved = savedSettings(agent);
  // A person who may not edit the agent any more may still have unsaved changes on this phone.
  const values: AgentDraft = canEdit ? Object.assign({}, ...all.map(({ fields }) => fields)) : saved;
  const changed = without(values, saved);

  const save = async (group: SaveGroup) => {
    const sent = pick(changed, SAVE_GROUPS[group]);
    const refuse = (problem: DraftErrors) => {
      // Overview shows the general errors. One from another tab would seem to be about Overview's fields.
      if (!problem.general || group === 'overview') {
        // The refusal isn't about what the person has typed since.
        const typed = without(pick(forms[group].now(), fieldsOf(sent)), sent);
        setErrors(errorsAfter(problem, typed));
      }
      throw new Error(Object.values(problem)[0]);
    };
    if (sent.name?.trim() === '') refuse(NAMELESS);
    setErrors({});
    const { api, upsertMember } = workspaceNow();
    const answer = api.updateAgent(agent.id, bodyOf(sent));
    await upsertMember(answer).catch((error) => {
      doubtAfter(error);
      refuse(errorsFrom(error));
    });
    toast.show(`Saved ${(await answer).displayName}`);
  };

  return {
    /** What the fields show. */
    values,
    errors,
    saving: busy || all.some((form) => form.busy),
    /** Which of these fields have unsaved changes. */
    dirty: (fields: readonly Field[]) => fields.filter((field) => field in changed),
    /** Changes some fields, and takes back what was wrong with them. */
    set: (edits: Edits) => {
      for (const [group, form] of Object.entries(forms)) {
        const fields = pick(edits, SAVE_GROUPS[group as SaveGroup]);
        if (fieldsOf(fields).length > 0) form.set(fields);
      }
      setErrors((now) => errorsAfter(now, edits));
    },
    reset: (group: SaveGroup) => {
      forms[group].clear();
      setErrors({});
    },
    discard: () => {
      for (const form of all) form.clear();
    },
    save: (group: SaveGroup) => run(() => forms[group].send(() => save(group))),
  };
}

function useGroup(agent: Agent, group: SaveGroup): Form<Edits> {
  return useForm(`agent:${agent.id}:${group}`, pick(savedSettings(agent), SAVE_GROUPS[group]), {
    edits: true,
  });
}
