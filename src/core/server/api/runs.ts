/*
 * Reads agents' runs, steers them, and settles what waits for a decision: runs, permissions,
 * capabilities and held knowledge. Runs and approvals are read through checks, the other lists
 * only through a type. Steering and deciding go through `send`, except that a capability decision
 * answers the request record.
 */
import type { CapabilityRequest } from '#/core/records/agents';
import { asApproval, asInterruptedRun, asRun, listOf } from '#/core/records/check';
import type { HeldKnowledge, PermissionRequest } from '#/core/records/runs';
import { type Calls, query } from '../calls';

export type PermissionDecision = 'allow' | 'allow_run' | 'deny';
/**
 * Shares the word "allow" with `PermissionDecision`, but the two are not interchangeable: this one
 * is sent as `action`, the other as `decision`, each to its own path.
 */
export type CapabilityAction = 'installed' | 'retry' | 'allow' | 'ask_mode' | 'dismiss';

/** Following and steering agents' work, and deciding what it asks. */
export function runCalls({ send, read, list, record }: Calls) {
  return {
    runs: (roomId: string) => read(listOf(asRun), 'GET', `/api/rooms/${roomId}/runs`),
    // Covers runs by time and not by room, which is why it has its own path beside `runs`.
    runsSince: (since: string) => read(listOf(asRun), 'GET', `/api/activity/runs${query({ since })}`),
    cancelRun: (runId: string) => send('POST', `/api/runs/${runId}/cancel`, {}),
    // Takes the id of the run itself, whereas `decidePermission` takes the id of a permission
    // request.
    approveRun: (runId: string) => send('POST', `/api/runs/${runId}/approve`, {}),
    declineRun: (runId: string) => send('POST', `/api/runs/${runId}/decline`, {}),
    retryRun: (runId: string) => send('POST', `/api/runs/${runId}/retry`, {}),
    reassignRun: (runId: string, agentId: string) => send('POST', `/api/runs/${runId}/reassign`, { agentId }),

    interruptedRuns: () => read(listOf(asInterruptedRun), 'GET', '/api/runs/interrupted'),
    /** `acknowledge` once the person accepted the risk. */
    recoverRun: (runId: string, action: 'resume' | 'restart' | 'leave', acknowledge = false) =>
      send('POST', `/api/runs/${runId}/recover`, { action, acknowledge }),

    approvals: () => read(listOf(asApproval), 'GET', '/api/approvals'),
    permissions: () => list<PermissionRequest>('GET', '/api/permissions'),
    // A null or empty rule adds no key: allowing with a null rule sends only the decision "allow",
    // while a rule's text goes along as a second field.
    decidePermission: (permissionId: string, decision: PermissionDecision, rule?: string | null) =>
      send('POST', `/api/permissions/${permissionId}/decide`, { decision, ...(rule && { rule }) }),
    capabilityRequest: (requestId: string) =>
      record<CapabilityRequest>('GET', `/api/capability-requests/${requestId}`),
    // `decision` is the whole body as it stands, so the action must already be wrapped in its
    // object.
    decideCapability: (requestId: string, decision: { action: CapabilityAction }) =>
      record<CapabilityRequest>('POST', `/api/capability-requests/${requestId}/decide`, decision),

    heldKnowledge: () => list<HeldKnowledge>('GET', '/api/knowledge/held'),
    // The choice is in the path and the body stays empty: for the id "h1", true posts to
    // /api/knowledge/held/h1/share and false to /api/knowledge/held/h1/discard.
    decideHeld: (heldId: string, share: boolean) =>
      send('POST', `/api/knowledge/held/${heldId}/${share ? 'share' : 'discard'}`, {}),
  };
}
