/*
 * Previews a workspace command and posts it by its id once the person confirms. The catalog entry
 * supplies the agent and the approval note. When the entry or its agent can't be found, the
 * preview has no mention and speaks of “its agent”.
 */
import type { ParsedCustom } from '../../slash/types';
import type { Carrier } from '../place';
import { preview, spotOf } from './preview';

/** Runs an agent with instructions that the workspace has written down. */
export const carryCustom: Carrier<ParsedCustom> = ({ name, commandId, args: { text } }, place) => {
  const { member, me, displayName } = place.workspace();
  const command = place.catalog().custom.find(({ id }) => id === commandId);
  const agent = member(command?.agentId);
  const owner = agent?.agent?.ownerMemberId;
  // The owner of the agent sees no such note, since nobody else would have to approve.
  const approval =
    command?.requiresApproval && agent && owner !== me.id ? ` ${displayName(owner)} approves it first.` : '';
  return preview(place, {
    agent,
    line: [`/${name}`, text],
    note: `Runs ${agent?.displayName ?? 'its agent'} with the workspace's /${name} instructions.${approval}`,
    action: 'Run',
    post: () => place.commands.custom(commandId, { ...spotOf(place), text }),
  });
};
