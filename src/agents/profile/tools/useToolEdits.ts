import { useEffect } from 'react';
import type { AgentToolChoices, ToolCatalog, ToolChoice } from '#/core/records/agentSetup';
import { useForm, useSubmit } from '#/ui/form';
import { useToast } from '#/ui/toast';
import type { Agent } from '../draft';
import { useToolsApi } from './api';
import { type Chosen, changeCount, normalize } from './choices';

/** An unsaved change of one switch, note or skill. It is laid over what the server has by then. */
type Edit = { tool: string; choice: ToolChoice } | { skill: string; uses: boolean };

/** By the switch, note or skill that they change: a later change replaces the one before. */
type Edits = Readonly<Record<string, Edit>>;

const UNTOUCHED = { edits: {} as Edits };

/** What is chosen of an agent's tools and skills, and not saved. */
export function useToolForm({ id }: Agent) {
  return useForm(`agent:${id}:tools`, UNTOUCHED);
}

/** An agent's tools and skills while they are chosen. They outlive a change of tabs, and the app too. */
export function useToolEdits(
  agent: Agent,
  { tools }: ToolCatalog,
  saved: AgentToolChoices,
  onSaved: (answer: AgentToolChoices) => void,
) {
  const toast = useToast();
  const api = useToolsApi();
  const form = useToolForm(agent);
  const { busy, run } = useSubmit(form);
  const { edits } = form.fields;
  const change = (next: Edits) => form.set((now) => ({ edits: { ...now.edits, ...next } }));
  // Changes that the server has by now are dropped, so that what others save later shows. Not during a save:
  // a person who then goes back to the old choice means it.
  useEffect(() => {
    const all = Object.entries(edits);
    const open = all.filter(([, edit]) => changeCount(tools, withEdit(saved, edit), saved) > 0);
    if (!busy && open.length < all.length) form.set({ edits: Object.fromEntries(open) });
  });
  const chosen = laidOver(saved, edits);

  const save = async () => {
    // The call replaces all tools and skills, and others may have changed some since the phone loaded them.
    const now = laidOver(await api.agentTools(agent.id), edits);
    onSaved(await api.saveAgentTools(agent.id, { ...now, tools: normalize(tools, now.tools) }));
    toast.show(`${agent.displayName}'s tools are saved. Its next run uses them.`);
  };

  return {
    chosen,
    count: changeCount(tools, chosen, saved),
    saving: busy,
    save: () => run(save),
    cancel: form.clear,
    /** Changes some of what is chosen for a tool. */
    change: (tool: string, choice: ToolChoice) => {
      const fields = Object.entries(choice);
      change(
        Object.fromEntries(
          fields.map(([field, value]) => [`${field} of ${tool}`, { tool, choice: { [field]: value } }]),
        ),
      );
    },
    chooseSkill: (skill: string, uses: boolean) => change(aboutSkill(skill, uses)),
  };
}

function aboutSkill(skill: string, uses: boolean): Edits {
  return { [`skill ${skill}`]: { skill, uses } };
}

function withEdit({ tools, skills }: Chosen, edit: Edit): Chosen {
  if ('tool' in edit) {
    return { tools: { ...tools, [edit.tool]: { ...tools[edit.tool], ...edit.choice } }, skills };
  }
  const others = skills.filter((skill) => skill !== edit.skill);
  return { tools, skills: edit.uses ? [...others, edit.skill] : others };
}

function laidOver({ tools, skills }: Chosen, edits: Edits): Chosen {
  return Object.values(edits).reduce(withEdit, { tools, skills });
}
