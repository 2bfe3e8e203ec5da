import type { AgentInfo } from '#/core/records/agents';
import type { Member } from '#/core/records/workspace';
import type { Feature } from '#/core/server/features';
import { canManageSettings, isAgentOwner } from '#/core/workspace/rules';

export const TAB_LABELS = {
  overview: 'Overview',
  'runs-on': 'Runs on',
  abilities: 'What it can do',
  tools: 'Tools',
  sharing: 'Sharing',
  ownership: 'Ownership',
  versions: 'Versions',
  memory: 'Memory',
  activity: 'Activity',
  usage: 'Usage',
} as const;

export type TabId = keyof typeof TAB_LABELS;

const TABS = Object.keys(TAB_LABELS) as TabId[];

/** The tabs that `me` may see, in their order. */
export function visibleTabs(agent: AgentInfo, me: Member, has: (feature: Feature) => boolean): TabId[] {
  const manages = canManageSettings(agent, me);
  const rules: Partial<Record<TabId, boolean>> = {
    sharing: agent.ownerMemberId === me.id,
    // Agents that the server made for a role of its own belong to nobody and have no versions.
    ownership:
      !agent.job &&
      has('agent-ownership') &&
      (isAgentOwner(agent, me) || Boolean(agent.maintainers?.includes(me.id))),
    versions:
      !agent.job &&
      has('agent-configs') &&
      (manages || Boolean(agent.configShared) || Boolean(agent.copiedFrom)),
    usage: manages && has('usage'),
  };
  return TABS.filter((tab) => rules[tab] ?? true);
}

/** The tab that an address asks for. */
export function tabFromParam(param: string | undefined): TabId | undefined {
  return param === 'runs' ? 'activity' : TABS.find((tab) => tab === param);
}
