import type { AgentInfo } from '#/core/records/agents';
import type { Member } from '#/core/records/workspace';
import { saysAll } from '#/core/written/form';

interface Asked extends Partial<Pick<AgentInfo, 'purpose' | 'instructions' | 'gatewayId' | 'accessLevel'>> {
  name: string;
}

/**
 * Whether this may be the agent that its owner asked for on this phone. Anything else they made elsewhere, perhaps
 * with other rights. Its folder and model don't tell: the computer may have chosen them.
 */
export function isMadeAs({ displayName, agent }: Member, ownerId: string | undefined, asked: Asked): boolean {
  const { name, purpose, instructions, gatewayId, accessLevel } = asked;
  const settings = { purpose, instructions, gatewayId, accessLevel };
  return agent?.ownerMemberId === ownerId && saysAll({ ...agent, name: displayName }, { ...settings, name });
}
