import type { PushDevice, PushPrefs } from '#/core/records/account';
import type { Me, Member, MemberStatus, WorkspaceSummary } from '#/core/records/workspace';
import type { Calls } from '../calls';

export interface ProfileFields {
  name?: string;
  title?: string;
  pronouns?: string;
  about?: string;
  timeZone?: string;
}

/** Either may be missing: the screens then have their own words for the failure. */
type SignIn = { token?: string; me?: Partial<Me> };

/** Signing in, the own record, this phone's notifications and the person's workspaces. */
export function accountCalls({ send, list, record, answer }: Calls) {
  return {
    signup: (name: string, email: string, password: string) =>
      answer<SignIn>([], 'POST', '/api/auth/signup', { name, email, password }),
    login: (email: string, password: string) =>
      answer<SignIn>([], 'POST', '/api/auth/login', { email, password }),
    logout: () => send('POST', '/api/auth/logout', {}),
    /** Without `user` when the server no longer knows the person. */
    me: () => answer<Omit<Me, 'user'> & Partial<Pick<Me, 'user'>>>([], 'GET', '/api/me'),
    updateMe: (changes: ProfileFields | { status: MemberStatus | null }) =>
      answer<{ member?: Member }>([], 'PATCH', '/api/me', changes),
    removePhoto: () => record<Member>('DELETE', '/api/me/photo'),

    registerDevice: (device: PushDevice) => send('POST', '/api/push/devices', device),
    updateDevice: (pushToken: string, prefs: Partial<PushPrefs>) =>
      send('PATCH', '/api/push/devices', { token: pushToken, prefs }),
    unregisterDevice: (pushToken: string) => send('DELETE', '/api/push/devices', { token: pushToken }),
    testPush: (pushToken: string) => send('POST', '/api/push/test', { token: pushToken }),

    workspaces: () => list<WorkspaceSummary>('GET', '/api/workspaces'),
    createWorkspace: (name: string) => answer<Me>([], 'POST', '/api/workspaces', { name }),
    joinWorkspace: (inviteCode: string) => answer<Me>([], 'POST', '/api/workspaces/join', { inviteCode }),
  };
}
