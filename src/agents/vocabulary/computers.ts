import type { AgentInfo } from '#/core/records/agents';
import type { Gateway, GatewayRuntime } from '#/core/records/workspace';
import { compareNames } from '#/core/text/collation';

/**
 * The computers that the agent runs on or may move to, which depend on who owns it. Online ones come first.
 */
export function agentComputers(
  computers: readonly Gateway[],
  { gatewayId, ownership, ownerMemberId }: AgentInfo,
): Gateway[] {
  const fits = (computer: Gateway) =>
    ownership === 'workspace'
      ? computer.workspaceOwned
      : computer.ownerMemberId === ownerMemberId && !computer.workspaceOwned;
  return computers
    .filter((computer) => computer.id === gatewayId || fits(computer))
    .sort((a, b) => Number(b.online) - Number(a.online) || compareNames(a.name, b.name));
}

/** What a computer reports about a runtime, also about one that isn't installed. */
export function reported(computer: Gateway | null | undefined, runtime: string): GatewayRuntime | undefined {
  return computer?.info?.runtimes?.find((entry) => entry.runtime === runtime);
}
