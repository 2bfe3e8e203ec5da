import { useWorkspaceValue } from './context';

/**
 * What tells of people or conversations, once these are known: before that all people would have left, and all places
 * would be private.
 */
export function useOnceKnown<T>(value: T | undefined): T | undefined {
  const ready = useWorkspaceValue(({ state }) => state.ready);
  return ready ? value : undefined;
}
