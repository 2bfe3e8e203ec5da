/*
 * Serves the tool catalog and keeps, for each space, how an agent's tools, skills and tool servers
 * are set. Reading and saving end in the same answer, made up for the person who asks. Tool
 * choices and servers sit in maps by agent, while skills are stored the other way round: each
 * added skill lists its agents. Handovers and published versions read and rewrite this same state
 * through what is exported here.
 */
import type { AgentToolChoices, CustomServer, ToolChoice, WorkspaceSkill } from '#/core/records/agentSetup';
import type { Member } from '#/core/records/workspace';
import { isAgentOwner } from '#/core/workspace/rules';
import { addedCommands } from '../commands/catalog';
import type { Fields } from '../http/fields';
import { badRequest, forbidden } from '../http/refusal';
import type { Router } from '../http/router';
import { perSpace, type Space } from '../state/space';
import { type Agent, agentIn, managed } from './agentRoutes';
import { TOOL_CATALOG } from './toolCatalog';

/** What each agent's people chose otherwise than the catalog. */
export const toolsOf = perSpace(() => new Map<string, Record<string, ToolChoice>>());

/** Tool servers on the owners' computers, by agent. */
export const serversOf = perSpace(() => new Map<string, CustomServer[]>());

export function toolRoutes(routes: Router): void {
  routes.member('GET /api/agent-tools', () => TOOL_CATALOG);

  routes.member('GET /api/skills', ({ space }): WorkspaceSkill[] =>
    addedCommands(space).skills.map(({ name, version, description }) => ({ name, version, description })),
  );

  routes.member('GET /api/agents/:agentId/tools', ({ space, me, params }) =>
    choicesFor(space, agentIn(space, params.agentId), me),
  );

  routes.member('PUT /api/agents/:agentId/tools', ({ space, me, params, fields }) => {
    const agent = managed(space, params.agentId, me);
    const tools = toolsIn(fields);
    // This compares with what is stored, so it has to come before the new choices replace it.
    refuseOwnersChoices(space, agent, tools, me);
    toolsOf(space).set(agent.id, tools);
    chooseSkills(space, agent.id, fields.ids('skills'));
    return choicesFor(space, agent, me);
  });
}

function choicesFor(space: Space, { id, agent }: Agent, me: Member): AgentToolChoices {
  return {
    tools: toolsOf(space).get(id) ?? {},
    skills: skillsOf(space, id),
    // They hold keys of the owner's.
    ...(isAgentOwner(agent, me) ? { customServers: serversOf(space).get(id) ?? [] } : {}),
  };
}

function toolsIn(fields: Fields): Record<string, ToolChoice> {
  const sent = fields.record('tools');
  const tools: Record<string, ToolChoice> = {};
  for (const id of Object.keys(sent?.values ?? {})) {
    const choice = sent?.record(id);
    // One unknown id refuses the whole request; nothing has been stored by then.
    if (!choice || !TOOL_CATALOG.tools.some((tool) => tool.id === id))
      throw badRequest(`No tool is called ${id}.`);
    // Only keys that were sent are kept, so a missing one leaves the catalog's value standing. A
    // localNetwork of false is dropped, which makes it equal to one never set when the choices are
    // compared.
    tools[id] = {
      ...(choice.has('enabled') ? { enabled: choice.flag('enabled') } : {}),
      ...(choice.has('note') ? { note: choice.optionalText('note') ?? '' } : {}),
      ...(id === 'view_page' && choice.flag('localNetwork') ? { localNetwork: true } : {}),
    };
  }
  return tools;
}

/** Some tools reach the owner's own sessions and network, which nobody else may open. */
function refuseOwnersChoices(
  space: Space,
  agent: Agent,
  tools: Record<string, ToolChoice>,
  me: Member,
): void {
  if (agent.agent.ownerMemberId === me.id) return;
  const before = toolsOf(space).get(agent.id) ?? {};
  // Goes through the catalog and not through what was sent, so leaving a tool out counts as a
  // change too. With enabled: false stored for an owner-only tool, a manager who sends no entry
  // for it is refused, because false differs from undefined. Managers have to send the owner's
  // choices back as they are.
  const differs = TOOL_CATALOG.tools.some(({ id, ownerOnly }) => {
    const [was, is] = [before[id], tools[id]];
    return was?.localNetwork !== is?.localNetwork || (ownerOnly && was?.enabled !== is?.enabled);
  });
  if (differs) throw forbidden(`Only the owner of ${agent.displayName} can switch that.`);
}

export function skillsOf(space: Space, agentId: string): string[] {
  return addedCommands(space)
    .skills.filter(({ agentIds }) => agentIds.includes(agentId))
    .map(({ name }) => name);
}

export function chooseSkills(space: Space, agentId: string, names: string[]): void {
  for (const skill of addedCommands(space).skills) {
    // Taking the agent out first keeps it from being listed twice. Names that match no added skill
    // are passed over.
    const others = skill.agentIds.filter((id) => id !== agentId);
    skill.agentIds = names.includes(skill.name) ? [...others, agentId] : others;
  }
}
