/*
 * Lets members make, list and revoke their own API tokens, and lets owners see and revoke
 * everybody's or turn them off for the workspace. The routes work on the one record per workspace
 * that `tokensOf` returns. Lists pass through `listOf`, which leaves the secrets out and works out
 * each state anew.
 */
import type { ApiTokenList } from '#/core/records/account';
import { badRequest, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import type { Space } from '../state/space';
import { ownersOnly } from './access';
import { newToken, revokeToken, tokensOf, tokenView } from './apiTokens';

const NAME_MAX = 60;
/** How long everybody's list tells of those that have ended. */
const KEPT_MS = 30 * 24 * 3600_000;

const ACCESS = ['read', 'write', 'admin'] as const;
const AREAS = ['rooms', 'messages', 'files', 'todos', 'polls', 'search', 'members', 'agents'] as const;

export function apiTokenRoutes(all: Router): void {
  const routes = all.needing('api-tokens');

  routes.member('GET /api/me/api-tokens', ({ space, me }) => {
    const { enabled, tokens } = listOf(space);
    return { enabled, tokens: tokens.filter(({ memberId }) => memberId === me.id) };
  });

  routes.member('POST /api/me/api-tokens', ({ space, me, fields }) => {
    if (!tokensOf(space).enabled) throw forbidden('A workspace owner turned API tokens off.');
    const name = fields.text('name', 'Give it a name.');
    if (name.length > NAME_MAX) throw badRequest(`A name has at most ${NAME_MAX} characters.`);
    // One unknown area refuses the whole request. Nothing has been kept by then, as the token is
    // made last.
    const areas = fields.ids('areas').map((id) => {
      return found(
        AREAS.find((area) => area === id),
        `There is no area "${id}".`,
      );
    });
    const expiresAt = fields.time('expiresAt');
    // An end that is exactly now is refused too. Without any end the token lasts until it is
    // revoked.
    if (expiresAt && expiresAt <= space.now()) throw badRequest('Pick an end that is still ahead.');
    const token = newToken(space, {
      name,
      memberId: me.id,
      access: fields.oneOf('access', ACCESS),
      areas,
      expiresAt,
    });
    // The lists never carry the secret, so this answer is the caller's chance to copy it.
    return { token: tokenView(space, token), secret: token.secret };
  });

  routes.member('DELETE /api/me/api-tokens/:tokenId', ({ space, me, params }) => {
    const token = tokenIn(space, params.tokenId);
    // Somebody else's token gets the same answer as one that doesn't exist, so nobody learns which
    // ids are in use.
    revokeToken(space, found(token.memberId === me.id ? token : null, GONE), me.id);
  });

  routes.member('GET /api/workspace/api-tokens', (call): ApiTokenList => {
    ownersOnly(call);
    const { enabled, tokens } = listOf(call.space);
    // ISO times in UTC sort as text, so they can be compared as they are. A token revoked 29 days
    // ago is still listed, one revoked 31 days ago isn't. For a revoked token the revocation
    // counts, whatever its end was.
    const since = new Date(call.space.world.clock.now() - KEPT_MS).toISOString();
    return {
      enabled,
      tokens: tokens.filter(({ state, revokedAt, expiresAt }) => {
        return state === 'active' || (revokedAt ?? expiresAt ?? '') > since;
      }),
    };
  });

  routes.member('PUT /api/workspace/api-tokens/settings', (call) => {
    ownersOnly(call);
    // The tokens themselves are kept. While this is off `actingAs` refuses them, and those still
    // active work again once it is on.
    tokensOf(call.space).enabled = call.fields.flag('enabled');
  });

  routes.member('DELETE /api/workspace/api-tokens/:tokenId', (call) => {
    ownersOnly(call);
    revokeToken(call.space, tokenIn(call.space, call.params.tokenId), call.me.id);
  });
}

const GONE = 'That token is gone.';

const tokenIn = (space: Space, id: string) =>
  found(
    tokensOf(space).kept.find((token) => token.id === id),
    GONE,
  );

function listOf(space: Space): ApiTokenList {
  const { enabled, kept } = tokensOf(space);
  return { enabled, tokens: kept.map((token) => tokenView(space, token)) };
}
