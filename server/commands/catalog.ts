/*
 * Keeps the commands that a team has added and lists them for one person. The stored records are
 * the same for everybody; the route narrows them to agents that the caller may use and adds what
 * depends on current settings, such as whether approval is required.
 */
import type { CommandCatalog, CustomCommand, SkillCommand } from '#/core/records/commands';
import { canUseAgent } from '#/core/workspace/rules';
import type { Router } from '../http/router';
import { programsIn } from '../integrations/programs';
import { perSpace } from '../state/space';
import { usualAgents } from './whomToAsk';

/** The commands that a team has added, as they are to everybody. */
export const addedCommands = perSpace(() => ({
  skills: [] as (SkillCommand & { version: string })[],
  custom: [] as Omit<CustomCommand, 'requiresApproval'>[],
}));

export function catalogRoutes(routes: Router): void {
  routes.member('GET /api/commands', ({ space, me }): CommandCatalog => {
    const { skills, custom } = addedCommands(space);
    // An id whose member has left the space counts as not usable, so its commands drop out of the
    // list.
    const isUsable = (id: string) => {
      const agent = space.members.get(id);
      return agent !== undefined && canUseAgent(agent, me);
    };
    const usual = usualAgents(space).get(me.id) ?? null;
    return {
      catchup: { defaultAgentId: null, yourAgentId: usual },
      skills: skills.flatMap(({ version: _, ...skill }) => {
        // A skill of three agents, one of them usable, is listed with that one; with none usable
        // it is left out.
        const agentIds = skill.agentIds.filter(isUsable);
        return agentIds.length > 0 ? [{ ...skill, agentIds }] : [];
      }),
      custom: custom
        .filter(({ agentId }) => isUsable(agentId))
        .map((command) => ({
          ...command,
          requiresApproval: space.members.get(command.agentId)?.agent?.requireApproval ?? false,
        })),
      relays: space.has('relays')
        ? programsIn(space).flatMap(({ relay, commands = [], rooms = [] }) =>
            commands.map(({ id, name, description, usage }) => ({
              id,
              name,
              description,
              usage,
              relayName: relay.name,
              roomIds: rooms.filter((room) => space.conversations.has(room)),
            })),
          )
        : [],
    };
  });
}
