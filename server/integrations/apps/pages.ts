import { readFileSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { join } from 'node:path';
import type { AppToken } from '#/core/records/integrations';
import { Refusal } from '../../http/refusal';
import { randomText } from '../../state/ids';
import { perSpace, type Space } from '../../state/space';
import type { World } from '../../state/world';
import { openable, type StoredApp } from './apps';

const TOKEN_MS = 5 * 60_000;

interface Pass {
  appId: string;
  env: string;
  memberId: string;
}

const handedOut = perSpace(() => ({
  /** By the part of the address that nobody can guess. */
  pages: new Map<string, string>(),
  passes: new Map<string, Pass & { expiresAt: string }>(),
}));

/** What every app's page can load from its own folder. */
const SHARED: Record<string, string> = {
  'wickloft.js': 'text/javascript; charset=utf-8',
  'wickloft.css': 'text/css; charset=utf-8',
};

/** The address that a page is found under, on the server as whoever asks knows it. */
export function addressOf(space: Space, { headers }: IncomingMessage, page: string): string {
  const key = randomText(24);
  handedOut(space).pages.set(key, page);
  const server = headers.host ? `http://${headers.host}` : space.world.origin();
  return `${server}/app-view/${key}/index.html`;
}

/** Sends what stands in the folder of a launched page. The web view sends no header, only the address. */
export function serveAppPage(world: World, path: string, response: ServerResponse): void {
  const [, , key = '', name = ''] = path.split('/');
  const page = [...world.spaces.values()].flatMap((space) => handedOut(space).pages.get(key) ?? [])[0];
  const type = name === 'index.html' ? 'text/html; charset=utf-8' : SHARED[name];
  if (page === undefined || !type) {
    response.writeHead(404, { 'Content-Type': 'text/plain' }).end('Open the app again.');
    return;
  }
  response.writeHead(200, {
    'Content-Type': type,
    'Cache-Control': 'no-store',
    // An app reaches its records and nothing else.
    'Content-Security-Policy': "default-src 'self' 'unsafe-inline'; img-src 'self' data:; form-action 'none'",
    'X-Content-Type-Options': 'nosniff',
  });
  response.end(name === 'index.html' ? page : readFileSync(join(__dirname, 'page', name)));
}

/** A short-lived token with which a page reaches the app's records in one environment. */
export function newToken(space: Space, pass: Pass): AppToken {
  const token = `app_${randomText(32)}`;
  const expiresAt = new Date(space.world.clock.now() + TOKEN_MS).toISOString();
  handedOut(space).passes.set(token, { ...pass, expiresAt });
  return { token, expiresAt };
}

/** Whom a page's token lets in where. It ends with its time, and with the person's access to the app. */
export function admitted(
  world: World,
  { headers }: IncomingMessage,
): Pass & { space: Space; app: StoredApp } {
  const token = /^Bearer (.+)$/.exec(headers.authorization ?? '')?.[1] ?? '';
  for (const space of world.spaces.values()) {
    const pass = handedOut(space).passes.get(token);
    const member = space.members.get(pass?.memberId ?? '');
    if (!pass || !member || Date.parse(pass.expiresAt) < world.clock.now()) continue;
    return { ...pass, space, app: openable(space, pass.appId, member) };
  }
  throw new Refusal(401, "The page's token has run out.");
}
