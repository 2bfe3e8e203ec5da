import { useLoaded } from '#/core/loaded';
import { useWorkspaceValue } from '#/core/workspace/context';
import { findConversation } from './lookup';

/**
 * Asks the server for a conversation that the phone doesn't know. It may be new, or archived, and opens once
 * it is found. Answers true when the server has said that the person has no such conversation. We ask only
 * once: if the person gets it later, an event says so.
 */
export function useConversationSearch(id: string | null): boolean {
  const { search, unknown } = useWorkspaceValue((workspace) => ({
    search: workspace.searchConversation,
    unknown: workspace.state.ready && id !== null && !findConversation(workspace, id),
  }));
  const { current } = useLoaded(unknown ? id : null, search, { fixed: true });
  return unknown && current;
}
