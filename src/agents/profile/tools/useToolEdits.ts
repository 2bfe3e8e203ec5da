import { useState } from 'react';
import type { AgentToolChoices, ToolCatalog, ToolChoice } from '#/core/records/agentSetup';
import { useBusy } from '#/ui/busy';
import { useToast } from '#/ui/toast';
import type { Agent } from '../draft';
import { useToolsApi } from './api';
import { type Chosen, changeCount, normalize } from './choices';

/** What was chosen of one switch, note or skill. It is laid over whatever is saved by then. */
type Edit = (saved: Chosen) => Chosen;

/** By what they are about: a later one takes the place of the one before. */
type Edits = Readonly<Record<string, Edit>>;

/** An agent's tools and skills while they are chosen. */
export function useToolEdits(
  agent: Agent,
  { tools }: ToolCatalog,
  saved: AgentToolChoices,
  onSaved: (answer: AgentToolChoices) => void,
) {
  const toast = useToast();
  const api = useToolsApi();
  const { busy, run } = useBusy();
  const [edits, setEdits] = useState<Edits>({});
  const changed = only(edits, (edit) => changeCount(tools, edit(saved), saved) > 0);
  // What is saved as it was chosen isn't a change any more, so that what others save later shows. Not during a save:
  // whoever then chooses what was saved before wants it back.
  if (!busy && changed !== edits) setEdits(changed);
  const chosen = laidOver(saved, edits);

  const save = async () => {
    // The call replaces all of them, and others may have changed some since these were loaded.
    const now = laidOver(await api.agentTools(agent.id), edits);
    onSaved(await api.saveAgentTools(agent.id, { ...now, tools: normalize(tools, now.tools) }));
    setEdits((later) => only(later, (edit, about) => edit !== edits[about]));
    toast.show(`${agent.displayName}'s tools are saved. Its next run uses them.`);
  };

  return {
    choices: chosen.tools,
    skills: chosen.skills,
    count: changeCount(tools, chosen, saved),
    saving: busy,
    save: () => run(save),
    cancel: () => setEdits({}),
    /** Changes some of what is chosen for a tool. */
    change: (id: string, choice: ToolChoice) =>
      setEdits((now) => ({ ...now, ...Object.fromEntries(toolEdits(id, choice)) })),
    chooseSkill: (name: string, uses: boolean) =>
      setEdits((now) => ({ ...now, [`skill ${name}`]: skillEdit(name, uses) })),
  };
}

function toolEdits(id: string, choice: ToolChoice): [string, Edit][] {
  return Object.entries(choice).map(([field, value]) => [
    `${field} of ${id}`,
    ({ tools, skills }) => ({ tools: { ...tools, [id]: { ...tools[id], [field]: value } }, skills }),
  ]);
}

function skillEdit(name: string, uses: boolean): Edit {
  return ({ tools, skills }) => {
    const others = skills.filter((skill) => skill !== name);
    return { tools, skills: uses ? [...others, name] : others };
  };
}

function laidOver({ tools, skills }: Chosen, edits: Edits): Chosen {
  return Object.values(edits).reduce<Chosen>((now, edit) => edit(now), { tools, skills });
}

/** The same object when that is all of them. */
function only(edits: Edits, keep: (edit: Edit, about: string) => boolean): Edits {
  const all = Object.entries(edits);
  const kept = all.filter(([about, edit]) => keep(edit, about));
  return kept.length < all.length ? Object.fromEntries(kept) : edits;
}
