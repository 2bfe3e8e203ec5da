import type { AccessLevel, AgentInfo, CapabilityCatalog } from '#/core/records/agents';
import { joinNames, lowerFirst } from '#/core/text/format';

/** What an agent may do, as its settings hold it. */
interface Abilities {
  template: string;
  accessLevel: AccessLevel;
  commandGroups: string[];
  web: boolean;
}

type Catalog = CapabilityCatalog | null | undefined;

/** The template that gives exactly these abilities, or "custom". */
export function matchTemplate(catalog: Catalog, abilities: Omit<Abilities, 'template'>): string {
  const { accessLevel, commandGroups, web } = abilities;
  const match = catalog?.templates.find(
    (template) =>
      template.id !== 'custom' &&
      template.accessLevel === accessLevel &&
      template.web === web &&
      // Full access runs every command anyway.
      (accessLevel === 'full' || sameGroups(template.commandGroups, commandGroups)),
  );
  return match?.id ?? 'custom';
}

function sameGroups(a: string[], b: string[]): boolean {
  return a.length === b.length && a.every((group) => b.includes(group));
}

/** The abilities that come with a template. "custom" keeps those that the agent has. */
export function applyTemplate(catalog: Catalog, abilities: Abilities, id: string): Abilities {
  const template = id === 'custom' ? undefined : catalog?.templates.find((one) => one.id === id);
  const { accessLevel, commandGroups, web } = template ?? abilities;
  return { template: template?.id ?? 'custom', accessLevel, commandGroups, web };
}

/** Says what the agent can do, and what happens when it needs more. */
export function capabilitySummary(
  catalog: Catalog,
  name: string,
  { template, accessLevel, commandGroups, web }: Abilities,
  permissionMode: AgentInfo['permissionMode'],
): string {
  if (accessLevel === 'full') {
    return `${name} can do anything on its computer, as you: any command, any file.`;
  }
  const groups = catalog?.groups.filter(({ id }) => commandGroups.includes(id)) ?? [];
  const abilities = [
    accessLevel === 'edit' ? 'read and edit files in its folder' : 'read files in its folder',
    ...groups.map(({ label }) => lowerFirst(label)),
    ...(template === 'repo_helper' ? ['run its tests and builds'] : []),
    ...(web ? ['use the web'] : []),
  ];
  const rest = permissionMode === 'ask' ? 'asks you in Wickloft' : 'is told no';
  return `${name} can ${joinNames(abilities)}. Anything else, it ${rest}.`;
}
