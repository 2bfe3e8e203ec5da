import { use } from 'react';
import { type Source, useSourceValue } from '#/core/source';
import { type WorkspaceContext, WorkspaceSourceContext } from './context';

const NOWHERE: Source<WorkspaceContext | null> = { current: () => null, subscribe: () => () => {} };

/** Whether people and conversations are known. Outside a workspace there are none to wait for. */
export function useTeamKnown(): boolean {
  const source: Source<WorkspaceContext | null> = use(WorkspaceSourceContext) ?? NOWHERE;
  return useSourceValue(source, (workspace) => workspace?.state.ready !== false);
}

/**
 * Holds `value` back until people and conversations are known: before that all people would seem to have
 * left, and all places to be private. What `useLoaded` answers waits for them by itself.
 */
export function useOnceKnown<T>(value: T | undefined): T | undefined {
  return useTeamKnown() ? value : undefined;
}
