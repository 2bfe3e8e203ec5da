/*
 * Turns sign-in, profile, push device and workspace actions into requests through the `send`,
 * `read` and `answer` functions it is given, and keeps no state of its own. Calls built on `read`
 * name the check that their answer goes through, those built on `send` name none. Creating or
 * joining a workspace uses the same `asMe` check as reading the own record.
 */
import type { PushDevice, PushPrefs } from '#/core/records/account';
import { asMe, asMember, asSummary, listOf, orElse, recordOf, text } from '#/core/records/check';
import type { Me, Member, MemberStatus } from '#/core/records/workspace';
import { type Calls, expectAnswer } from '../calls';

export interface ProfileFields {
  name?: string;
  title?: string;
  pronouns?: string;
  about?: string;
  timeZone?: string;
}

/** Null when missing: the sign-in screen has its own words for that. */
const asSignIn = recordOf<{ token: string | null; me: Me | null }>({
  token: orElse(text, null),
  me: orElse(asMe, null),
});

/** Signing in, the own record, this phone's notifications and the person's workspaces. */
export function accountCalls({ send, read, answer }: Calls) {
  return {
    signup: (name: string, email: string, password: string) =>
      read(asSignIn, 'POST', '/api/auth/signup', { name, email, password }),
    login: (email: string, password: string) =>
      read(asSignIn, 'POST', '/api/auth/login', { email, password }),
    logout: () => send('POST', '/api/auth/logout', {}),
    /** Null when the server no longer knows the person. */
    async me(): Promise<Me | null> {
      // Asked for without naming a field, so that an answer without `user` can become null on the
      // next line. The `asMe` check runs only once `user` is there.
      const me = await answer<Partial<Me>>([], 'GET', '/api/me');
      return me.user ? expectAnswer(asMe, me) : null;
    },
    // `member` falls back to null, so a caller has to be ready for a change that went through but
    // brought no record back.
    updateMe: (changes: ProfileFields | { status: MemberStatus | null }) =>
      read(
        recordOf<{ member: Member | null }>({ member: orElse(asMember, null) }),
        'PATCH',
        '/api/me',
        changes,
      ),
    removePhoto: () => read(asMember, 'DELETE', '/api/me/photo'),

    registerDevice: (device: PushDevice) => send('POST', '/api/push/devices', device),
    updateDevice: (pushToken: string, prefs: Partial<PushPrefs>) =>
      send('PATCH', '/api/push/devices', { token: pushToken, prefs }),
    // The device is named in the body even for this DELETE, as in the other calls about a device;
    // its token never becomes part of a path.
    unregisterDevice: (pushToken: string) => send('DELETE', '/api/push/devices', { token: pushToken }),
    testPush: (pushToken: string) => send('POST', '/api/push/test', { token: pushToken }),

    workspaces: () => read(listOf(asSummary), 'GET', '/api/workspaces'),
    createWorkspace: (name: string) => read(asMe, 'POST', '/api/workspaces', { name }),
    joinWorkspace: (inviteCode: string) => read(asMe, 'POST', '/api/workspaces/join', { inviteCode }),
  };
}
