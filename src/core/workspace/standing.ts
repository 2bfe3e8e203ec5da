import { isOpen } from './events';
import { canManageSettings, isAgentOwner } from './rules';
import type { WorkspaceAction, WorkspaceState } from './state';
import type { WorkspaceStore } from './store';

/**
 * Tells when the person gains or loses a room, a role or an agent, also by their own doing. That changes what
 * they may see and decide elsewhere, and no event tells of it. Changes for other people don't count: in a
 * large team they happen all the time.
 */
export function followStanding(
  store: WorkspaceStore,
  meId: string,
  onChange: (what: 'room' | 'member', id: string) => void,
): () => void {
  let before = store.state();
  return store.subscribe((actions) => {
    const after = store.state();
    const subjects = before.ready ? actions.flatMap((action) => subjectOf(action) ?? []) : [];
    for (const { what, id } of subjects) {
      const standing = (state: WorkspaceState) =>
        what === 'room' ? isOpen(state, id) : tiesTo(id, meId, state);
      if (standing(before) !== standing(after)) onChange(what, id);
    }
    before = after;
  });
}

/** The room or the member that an action is about. */
function subjectOf(action: WorkspaceAction): { what: 'room' | 'member'; id: string } | undefined {
  if (action.type === 'conversation') return { what: 'room', id: action.conversation.id };
  if (action.type === 'member') return { what: 'member', id: action.member.id };
  if (action.type !== 'event') return undefined;
  const { event } = action;
  switch (event.type) {
    case 'conversation.updated':
      return { what: 'room', id: event.conversation.id };
    case 'conversation.removed':
      return { what: 'room', id: event.conversationId };
    case 'member.updated':
      return { what: 'member', id: event.member.id };
    case 'member.removed':
      return { what: 'member', id: event.memberId };
    default:
      return undefined;
  }
}

/** The person's own role, or what they are to an agent. An agent that everybody may use is no tie. */
function tiesTo(id: string, meId: string, { members }: WorkspaceState): string {
  const me = members.get(meId);
  const agent = members.get(id)?.agent;
  if (id === meId) return me?.role ?? '';
  if (!me || !agent) return '';
  const share = agent.shares?.find(({ memberId }) => memberId === meId);
  const ties = [isAgentOwner(agent, me) && 'owner', canManageSettings(agent, me) && 'manager'];
  return [...ties, share?.permission].filter(Boolean).join();
}
