import type { AgentTool, AgentToolChoices, ToolChoice } from '#/core/records/agentSetup';

/** By tool id. */
export type ToolChoices = AgentToolChoices['tools'];

/** The one tool that may also be let into its owner's own network. */
export const PAGE_VIEWER = 'view_page';

export function isOn({ id, defaultOn }: AgentTool, choices: ToolChoices): boolean {
  return choices[id]?.enabled ?? defaultOn;
}

export function noteOf({ id, defaultNote }: AgentTool, choices: ToolChoices): string {
  return choices[id]?.note ?? defaultNote;
}

/** Only what differs from the catalog: a tool switched off and on again was never changed. */
export function normalize(tools: readonly AgentTool[], choices: ToolChoices): ToolChoices {
  const entries = tools.map((tool) => [tool.id, differing(tool, choices)] as const);
  return Object.fromEntries(entries.filter(([, choice]) => Object.keys(choice).length > 0));
}

function differing(tool: AgentTool, choices: ToolChoices): ToolChoice {
  const enabled = isOn(tool, choices);
  const note = noteOf(tool, choices);
  return {
    ...(enabled !== tool.defaultOn && { enabled }),
    ...(note.trim() !== tool.defaultNote.trim() && { note }),
    ...(tool.id === PAGE_VIEWER && choices[tool.id]?.localNetwork && { localNetwork: true }),
  };
}

export type Chosen = Pick<AgentToolChoices, 'tools' | 'skills'>;

/** How many changes there are to save. All skills together are one. */
export function changeCount(tools: readonly AgentTool[], now: Chosen, saved: Chosen): number {
  const changed = tools.filter(
    (tool) => JSON.stringify(differing(tool, now.tools)) !== JSON.stringify(differing(tool, saved.tools)),
  );
  return changed.length + (sameSet(now.skills, saved.skills) ? 0 : 1);
}

function sameSet(a: readonly string[], b: readonly string[]): boolean {
  return a.length === b.length && a.every((item) => b.includes(item));
}
