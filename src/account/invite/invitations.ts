import type { InviteResult } from '#/core/records/account';
import type { Workspace } from '#/core/records/workspace';
import { plural } from '#/core/text/format';

/** What a person sends to somebody who isn't in the workspace yet. */
export function invitation(server: string, { name, inviteCode = '' }: Workspace): string {
  const link = `${server}/join/${encodeURIComponent(inviteCode)}`;
  return `Join ${name} on Wickloft: ${link}\nInvite code: ${inviteCode}`;
}

/** The addresses in what was typed or pasted. */
export function addressesIn(text: string): string[] {
  return text.split(/[\s,;]+/).filter((piece) => piece.includes('@'));
}

/** How sending invitations went, by what the server says of each address. */
export function invitesSent({ sent, failed }: InviteResult): string {
  if (failed.length > 0) return `Sent ${sent.length}; couldn't send to ${failed.join(', ')}`;
  return `Invited ${plural(sent.length, 'person', 'people')}`;
}
