import type { Fields } from '../http/fields';
import { badRequest, conflict } from '../http/refusal';
import type { Space } from '../state/space';

export function refuseOff(space: Space): void {
  if (!space.record.capabilities.publicLinks) throw conflict('Public links are off in this workspace.');
}

/** Until when a link works, as its form sends it. */
export function endFrom(space: Space, fields: Fields): string | null {
  const expiresAt = fields.time('expiresAt');
  if (expiresAt && expiresAt <= space.now()) throw badRequest('That time has passed.');
  return expiresAt;
}
