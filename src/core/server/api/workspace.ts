/*
 * Reads and administers the workspace: its settings, invites, audit entries, pause, members, emoji
 * and gateways. Records that screens rely on go through checks, some calls just name the fields
 * they expect, and plain commands go through `send`. After such a command the caller has no new
 * record in hand, whereas pausing and role changes bring the new state back.
 */
import type {
  AuditEntry,
  InviteResult,
  StorageUsage,
  WorkspacePause,
  WorkspaceSettings,
} from '#/core/records/account';
import type { CapabilityCatalog } from '#/core/records/agents';
import {
  asEmoji,
  asGateway,
  asMember,
  asWorkspace,
  listOf,
  orElse,
  recordOf,
  text,
  withId,
} from '#/core/records/check';
import type { Gateway } from '#/core/records/workspace';
import { type Calls, query } from '../calls';

/**
 * Neither field has a fallback, unlike the pause below: a new gateway is of use only together with
 * its commands.
 */
const asNewGateway = recordOf<{ gateway: Gateway; commands: string[] }>({
  gateway: asGateway,
  commands: listOf(text),
});

/**
 * Serves both reading and changing the pause, so the two give the same shape. The state is set
 * with a boolean but comes back as a time or null, and a missing time also becomes null.
 */
const asPause = recordOf<WorkspacePause>({ workspacePausedAt: orElse(text, null) });

/** The workspace with its members, custom emoji, computers and administration. */
export function workspaceCalls({ send, read, answer }: Calls) {
  return {
    workspace: () => read(asWorkspace, 'GET', '/api/workspace'),
    updateWorkspace: (changes: { name?: string; description?: string }) =>
      send('PATCH', '/api/workspace', changes),
    removeLogo: () => send('DELETE', '/api/workspace/logo'),
    newInviteCode: () => send('POST', '/api/workspace/invite-code', {}),
    // Sent and failed invites are reported separately, so a call that succeeds can still contain
    // addresses that failed.
    sendInvites: (emails: string[]) =>
      answer<InviteResult>(['sent', 'failed'], 'POST', '/api/workspace/invites', { emails }),
    workspaceSettings: () => answer<WorkspaceSettings>([], 'GET', '/api/workspace/settings'),
    storageUsage: () =>
      answer<StorageUsage>(['count', 'bytes'], 'GET', '/api/workspace/settings/storage/usage'),
    // The filter's keys go into the query under their own names, so a new one needs no change
    // here, unlike in `files`. The entries stay wrapped in `events`.
    audit: (filter: Record<string, string | number | null | undefined>) =>
      read(
        recordOf<{ events: AuditEntry[] }>({ events: listOf(withId<AuditEntry>) }),
        'GET',
        `/api/audit${query(filter)}`,
      ),
    pauseState: () => read(asPause, 'GET', '/api/workspace/pause'),
    pauseWorkspace: (paused: boolean) => read(asPause, 'POST', '/api/workspace/pause', { paused }),

    members: () => read(listOf(asMember), 'GET', '/api/members'),
    // Answers the changed member, which can replace the one from `members` since both pass the
    // same check.
    setMemberRole: (memberId: string, role: 'owner' | 'member') =>
      read(asMember, 'PATCH', `/api/members/${memberId}/role`, { role }),

    customEmoji: () => read(listOf(asEmoji), 'GET', '/api/emoji'),
    deleteCustomEmoji: (emojiId: string) => send('DELETE', `/api/emoji/${emojiId}`),

    gateways: () => read(listOf(asGateway), 'GET', '/api/gateways'),
    /** `commands` are the lines to run on that computer; their token works once. */
    addGateway: (name: string) => read(asNewGateway, 'POST', '/api/gateways', { name }),
    capabilities: () => answer<CapabilityCatalog>(['templates', 'groups'], 'GET', '/api/capabilities'),
  };
}
