import { useLoaded } from '#/core/loaded';
import { useWorkspaceValue } from '#/core/workspace/context';
import { findConversation } from './lookup';

/**
 * Looks for a conversation that the workspace doesn't hold: it may only be new to it, or archived, and opens when it is
 * found. Answers whether it surely isn't there for the person. The server is asked once: should it come later, an event
 * tells of it.
 */
export function useConversationSearch(id: string | null): boolean {
  const { search, unknown } = useWorkspaceValue((workspace) => ({
    search: workspace.searchConversation,
    unknown: workspace.state.ready && id !== null && !findConversation(workspace, id),
  }));
  const { current } = useLoaded(unknown ? id : null, search, { fixed: true });
  return unknown && current;
}
