import { useState } from 'react';
import type { AgentToolChoices, ToolCatalog, ToolChoice } from '#/core/records/agentSetup';
import { useBusy } from '#/ui/busy';
import { useToast } from '#/ui/toast';
import type { Agent } from '../draft';
import { useToolsApi } from './api';
import { changeCount, normalize, type ToolChoices } from './choices';

interface Edits {
  /** Each as a whole, with what was saved of it. */
  tools: ToolChoices;
  /** Null while the saved ones hold. */
  skills: string[] | null;
}

const NONE: Edits = { tools: {}, skills: null };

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
  const [edits, setEdits] = useState(NONE);
  const choices: ToolChoices = { ...saved.tools, ...edits.tools };
  const skills = edits.skills ?? saved.skills;

  const save = async () => {
    onSaved(await api.saveAgentTools(agent.id, { tools: normalize(tools, choices), skills }));
    setEdits((now) => madeSince(now, edits));
    toast.show(`${agent.displayName}'s tools are saved. Its next run uses them.`);
  };

  return {
    choices,
    skills,
    count: changeCount(tools, { tools: choices, skills }, saved),
    saving: busy,
    save: () => run(save),
    cancel: () => setEdits(NONE),
    /** Changes some of what is chosen for a tool. */
    change: (id: string, choice: ToolChoice) =>
      setEdits((now) => ({
        ...now,
        tools: { ...now.tools, [id]: { ...saved.tools[id], ...now.tools[id], ...choice } },
      })),
    chooseSkills: (names: string[]) => setEdits((now) => ({ ...now, skills: names })),
  };
}

/** What was chosen while the edits before it were on their way to the server. */
function madeSince(now: Edits, sent: Edits): Edits {
  const tools = Object.entries(now.tools).filter(([id, choice]) => choice !== sent.tools[id]);
  return {
    tools: Object.fromEntries(tools),
    skills: now.skills === sent.skills ? null : now.skills,
  };
}
