import type { AppContext } from '#/content/cards/appContext';
import { type Check, recordOf, text } from '#/core/records/check';
import type { AppToken } from '#/core/records/integrations';

/*
 * What an app's page and the client say to each other: JSON texts with a mark and a type. Pages may depend on the
 * order of the fields, so each message is put together here in full.
 */

const MARK = { wickloft: 1 } as const;

export type PageMessage =
  | { type: 'hello' }
  | { type: 'token-request'; id: string; session?: string }
  | { type: 'open-record'; entity: string; id: string; session?: string };

/** A page that sends more, or anything else, is to cost next to nothing: it may do so without end. */
const MOST_CHARACTERS = 10_000;

const anySession = (value: unknown) => (typeof value === 'string' ? value : '');

const FROM_PAGE: { [T in PageMessage['type']]: Check<Extract<PageMessage, { type: T }>> } = {
  hello: recordOf({}),
  'token-request': recordOf({ id: text, session: anySession }),
  'open-record': recordOf({ entity: text, id: text, session: anySession }),
};

/** What a page says, or undefined when it is nothing that pages say. */
export function parseBridgeMessage(json: string): PageMessage | undefined {
  if (json.length > MOST_CHARACTERS || !json.includes('"wickloft"')) return undefined;
  try {
    const said = JSON.parse(json);
    const { wickloft, type } = Object(said);
    if (wickloft !== MARK.wickloft || !Object.hasOwn(FROM_PAGE, type)) return undefined;
    return FROM_PAGE[type as PageMessage['type']](said);
  } catch {
    return undefined;
  }
}

export interface AppTheme {
  mode: 'light' | 'dark';
  tokens: Record<string, string>;
}

interface Start extends AppToken {
  session: string;
  apiBase: string;
  env: string;
  app: { id: string; name: string };
  viewer: { id: string; name: string; handle: string };
  theme: AppTheme;
  context?: AppContext;
}

export function initMessage(start: Start): string {
  const { session, token, expiresAt, apiBase, env, app, viewer, theme, context } = start;
  return JSON.stringify({
    ...MARK,
    type: 'init',
    session,
    token,
    expiresAt,
    apiBase,
    env,
    app: { id: app.id, name: app.name },
    viewer: { id: viewer.id, name: viewer.name, handle: viewer.handle },
    theme,
    context,
  });
}

export function tokenMessage(id: string, answer: AppToken | { error: string }): string {
  if ('error' in answer) return JSON.stringify({ ...MARK, type: 'token', id, error: answer.error });
  const { token, expiresAt } = answer;
  return JSON.stringify({ ...MARK, type: 'token', id, token, expiresAt });
}

export function themeMessage(theme: AppTheme): string {
  return JSON.stringify({ ...MARK, type: 'theme', theme });
}

export function recordsChangedMessage(entity: string, ids: string[], change: string): string {
  return JSON.stringify({ ...MARK, type: 'records-changed', entity, ids, change });
}
