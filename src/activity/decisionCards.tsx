import type { Approval, PermissionRequest } from '#/core/records/runs';
import type { WorkspaceContext } from '#/core/workspace/context';

interface DecisionCardProps<Request> {
  workspace: WorkspaceContext;
  request: Request;
  /** As wide as the screen, in place of a card in a row of cards. */
  wide?: boolean;
}

/** A run that waits until the agent's owner lets it start. */
export function ApprovalCard(_: DecisionCardProps<Approval>) {
  return null;
}

/** An agent that asks to be allowed one thing. */
export function PermissionCard(_: DecisionCardProps<PermissionRequest>) {
  return null;
}
