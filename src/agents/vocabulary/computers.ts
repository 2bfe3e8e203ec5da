import type { Gateway, GatewayRuntime } from '#/core/records/workspace';
import { compareNames } from '#/core/text/collation';

/** The computers that an agent of this owner may move to: those that are online first. */
export function ownerComputers(computers: readonly Gateway[], ownerId: string | null): Gateway[] {
  return computers
    .filter(({ ownerMemberId }) => ownerMemberId === ownerId)
    .sort((a, b) => Number(b.online) - Number(a.online) || compareNames(a.name, b.name));
}

/** What a computer reports about a runtime, also about one that isn't installed. */
export function reported(computer: Gateway | null | undefined, runtime: string): GatewayRuntime | undefined {
  return computer?.info?.runtimes?.find((entry) => entry.runtime === runtime);
}
