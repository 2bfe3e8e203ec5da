import type { InviteResult } from '#/core/records/account';
import { plural } from '#/core/text/format';

/** How sending invitations went, by what the server says of each address. */
export function invitesSent({ sent, failed }: InviteResult): string {
  if (failed.length > 0) return `Sent ${sent.length}; couldn't send to ${failed.join(', ')}`;
  return `Invited ${plural(sent.length, 'person', 'people')}`;
}
