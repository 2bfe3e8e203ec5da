/*
 * Keeps each workspace's API tokens and finds the person behind one when a script calls. A token's
 * state is never stored: `tokenView` works it out from its times, and both revoking and `actingAs`
 * go by that.
 */
import type { ApiToken } from '#/core/records/account';
import { forbidden, Refusal } from '../http/refusal';
import { newId, randomText } from '../state/ids';
import type { Person } from '../state/people';
import { perSpace, type Space } from '../state/space';
import type { World } from '../state/world';

const PREFIX = 'wkl_';

type Kept = Omit<ApiToken, 'state'> & { secret: string };

/** The tokens with which scripts call, and whether the workspace allows any. */
export const tokensOf = perSpace(() => ({ enabled: true, kept: [] as Kept[] }));

type TokenFields = Pick<ApiToken, 'name' | 'memberId' | 'access' | 'areas' | 'expiresAt'>;

/**
 * `fields` may replace the id, hint and creation time, but not the secret, which is spread last.
 * New tokens go to the front, so lists start with the newest.
 */
export function newToken(space: Space, fields: TokenFields & Partial<ApiToken>): Kept {
  const secret = PREFIX + randomText(36);
  const token = { id: newId('token'), hint: secret.slice(-4), createdAt: space.now(), ...fields, secret };
  tokensOf(space).kept.unshift(token);
  return token;
}

/** As people see it: without its secret. */
export function tokenView(space: Space, { secret: _, ...token }: Kept): ApiToken {
  const { revokedAt, expiresAt } = token;
  // A token is over from the very moment of its end. Revoked wins over expired when both hold.
  const isOver = expiresAt !== null && expiresAt <= space.now();
  return { ...token, state: revokedAt ? 'revoked' : isOver ? 'expired' : 'active' };
}

/**
 * A token that has ended already is left alone, so the first revocation keeps its time and its
 * author, and an expired token stays expired.
 */
export function revokeToken(space: Space, token: Kept, by: string): void {
  if (tokenView(space, token).state === 'active')
    Object.assign(token, { revokedAt: space.now(), revokedBy: by });
}

/** Whom a token acts as. It isn't held to its areas here, only to reading where it may do no more. */
export function actingAs(world: World, secret: string, method = 'GET'): Person | undefined {
  // The prefix spares other tokens the search through all workspaces.
  if (!secret.startsWith(PREFIX)) return undefined;
  for (const space of world.spaces.values()) {
    const { enabled, kept } = tokensOf(space);
    const token = kept.find((one) => one.secret === secret);
    if (!token) continue;
    if (!enabled || tokenView(space, token).state !== 'active') {
      throw new Refusal(401, "That API token doesn't work any more.");
    }
    if (token.access === 'read' && method !== 'GET') throw forbidden('That API token may only read.');
    // Set after the checks, so a refused call doesn't count as use.
    token.lastUsedAt = space.now();
    return world.people.get(space.personOf(token.memberId) ?? '');
  }
  return undefined;
}
