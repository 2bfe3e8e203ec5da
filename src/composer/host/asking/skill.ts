/*
 * Turns a typed skill command into a preview: the line, the agent and a note are worked out here,
 * while the sending is handed over as the `post` callback.
 */
import type { ParsedSkill } from '../../slash/types';
import type { Carrier } from '../place';
import { preview, spotOf } from './preview';

/** Lets an agent use one of its skills. */
export const carrySkill: Carrier<ParsedSkill> = ({ skill, args: { agent, text } }, place) => {
  const here = place.threadRootId ? 'this thread' : 'this conversation';
  return preview(place, {
    agent,
    line: [`/${skill}`, text],
    note: `${agent.name} uses the ${skill} skill on ${text ? 'this' : here}.`,
    action: 'Post',
    post: () => place.commands.skill({ ...spotOf(place), skill, agentId: agent.id, text }),
  });
};
