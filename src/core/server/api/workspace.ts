import type {
  AuditEntry,
  InviteResult,
  StorageUsage,
  WorkspacePause,
  WorkspaceSettings,
} from '#/core/records/account';
import type { CapabilityCatalog } from '#/core/records/agents';
import type { CustomEmoji, Gateway, Member, Workspace } from '#/core/records/workspace';
import { type Calls, query } from '../calls';

/** The workspace with its members, custom emoji, computers and administration. */
export function workspaceCalls({ send, list, record, answer }: Calls) {
  return {
    workspace: () => record<Workspace>('GET', '/api/workspace'),
    updateWorkspace: (changes: { name?: string; description?: string }) =>
      send('PATCH', '/api/workspace', changes),
    removeLogo: () => send('DELETE', '/api/workspace/logo'),
    newInviteCode: () => send('POST', '/api/workspace/invite-code', {}),
    sendInvites: (emails: string[]) =>
      answer<InviteResult>(['sent', 'failed'], 'POST', '/api/workspace/invites', {
        emails,
      }),
    workspaceSettings: () => answer<WorkspaceSettings>([], 'GET', '/api/workspace/settings'),
    storageUsage: () =>
      answer<StorageUsage>(['count', 'bytes'], 'GET', '/api/workspace/settings/storage/usage'),
    audit: (filter: Record<string, string | number | null | undefined>) =>
      answer<{ events: AuditEntry[] }>(['events'], 'GET', `/api/audit${query(filter)}`),
    pauseState: () => answer<WorkspacePause>([], 'GET', '/api/workspace/pause'),
    pauseWorkspace: (paused: boolean) =>
      answer<WorkspacePause>([], 'POST', '/api/workspace/pause', { paused }),

    members: () => list<Member>('GET', '/api/members'),
    setMemberRole: (memberId: string, role: 'owner' | 'member') =>
      record<Member>('PATCH', `/api/members/${memberId}/role`, { role }),

    customEmoji: () => list<CustomEmoji>('GET', '/api/emoji'),
    deleteCustomEmoji: (emojiId: string) => send('DELETE', `/api/emoji/${emojiId}`),

    gateways: () => list<Gateway>('GET', '/api/gateways'),
    /** `commands` are the lines to run on that computer; their token works once. */
    addGateway: (name: string) =>
      answer<{ gateway: Gateway; commands: string[] }>(['gateway', 'commands'], 'POST', '/api/gateways', {
        name,
      }),
    capabilities: () => answer<CapabilityCatalog>([], 'GET', '/api/capabilities'),
  };
}
