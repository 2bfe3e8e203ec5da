import type { ApiToken, ApiTokenList, NewApiToken, TokenAccess, TokenArea } from '#/core/records/account';
import { type Check, listOf, orElse, recordOf, text, word } from '#/core/records/check';
import type { Calls } from './calls';

const asToken = recordOf<ApiToken>({
  id: text,
  name: orElse(text, ''),
  hint: orElse(text, ''),
  memberId: orElse(text, ''),
  access: word,
  areas: orElse(listOf<TokenArea>(word), []),
  state: word,
});
const flag: Check<boolean> = (value) => (typeof value === 'boolean' ? value : undefined);
const asList = recordOf<ApiTokenList>({ enabled: flag, tokens: listOf(asToken) });
const asNew = recordOf<NewApiToken>({ token: asToken, secret: text });

export interface ApiTokenFields {
  name: string;
  access: TokenAccess;
  /** Empty for every area. */
  areas: readonly TokenArea[];
  /** Null for one that never ends. */
  expiresAt: string | null;
}

/** Tokens with which scripts act as whoever made them. */
export function apiTokenCalls({ read, send }: Calls) {
  const mine = '/api/me/api-tokens';
  const everyones = '/api/workspace/api-tokens';
  return {
    mine: () => read(asList, 'GET', mine),
    /** The only answer with a secret: it is kept nowhere. */
    create: (fields: ApiTokenFields) => read(asNew, 'POST', mine, fields),
    revoke: (id: string) => send('DELETE', `${mine}/${encodeURIComponent(id)}`),

    /** Everybody's, for workspace owners. */
    workspace: () => read(asList, 'GET', everyones),
    setEnabled: (enabled: boolean) => send('PUT', `${everyones}/settings`, { enabled }),
    revokeAny: (id: string) => send('DELETE', `${everyones}/${encodeURIComponent(id)}`),
  };
}
