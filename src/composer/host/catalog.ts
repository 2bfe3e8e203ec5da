import { useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';
import { useLoaded } from '#/core/loaded';
import type { CommandCatalog } from '#/core/records/commands';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { commandList } from '../slash/catalog';
import type { SlashCommand } from '../slash/types';
import { personOf } from './context';

/** For so long a catalog isn't asked for again. */
const FRESH_MS = 60_000;

const EMPTY: CommandCatalog = {
  catchup: { defaultAgentId: null, yourAgentId: null },
  skills: [],
  custom: [],
};

/** The catalogs by person and workspace, with the time when each was asked for. */
const held = new Map<string, { catalog: CommandCatalog; askedAt: number }>();
const changes = createBus();

/**
 * The commands that the workspace adds for this person: the last ones known, until the server has told of newer
 * ones. Typing never waits for them.
 */
export function useCatalog(load: () => Promise<CommandCatalog>) {
  const key = useWorkspaceValue(({ account, state, me }) =>
    [account.server, state.workspace.id, me.id].join('|'),
  );
  const current = () => held.get(key)?.catalog ?? EMPTY;
  const catalog = useSyncExternalStore(changes.subscribe, current);

  const { reload } = useLoaded(key, async () => {
    const askedAt = Date.now();
    if (askedAt - (held.get(key)?.askedAt ?? 0) < FRESH_MS) return;
    const answer = await load();
    if (askedAt < (held.get(key)?.askedAt ?? 0)) return;
    held.set(key, { catalog: answer, askedAt });
    changes.emit();
  });

  return {
    catalog,
    reload() {
      held.set(key, { catalog: current(), askedAt: 0 });
      reload();
    },
  };
}

/** The agents that a catalog's commands are about. */
export function agentIdsOf({ skills, custom }: CommandCatalog): string[] {
  return [
    ...new Set([...skills.flatMap(({ agentIds }) => agentIds), ...custom.map(({ agentId }) => agentId)]),
  ];
}

/** All commands of the workspace, the built-in ones included. */
export function commandsOf(
  { skills, custom, relays }: CommandCatalog,
  member: (id: string) => Member | undefined,
): SlashCommand[] {
  return commandList({
    skills: skills.map(({ agentIds, ...skill }) => ({
      ...skill,
      agents: agentIds.flatMap((id) => member(id) ?? []).map(personOf),
    })),
    custom: custom.map((command) => ({
      ...command,
      agentName: member(command.agentId)?.displayName ?? 'an agent',
    })),
    relays,
  });
}
