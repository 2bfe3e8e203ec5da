/// <reference path="../src/platform/testing.web.ts" />
import {
  type BrowserContext,
  type BrowserContextOptions,
  test as base,
  expect,
  type Page,
} from '@playwright/test';
import { DEMO_PASSWORD } from '../server/seed/seed';
import { type RunningServer, startServer } from '../server/start';
import type { Rule } from '../server/testDoor';

export { expect };

/** A Wednesday in the middle of a working day, for the browsers and the server alike. */
export const NOW = new Date('2027-03-10T11:00:00Z');

/** The server's door for tests: other people, a bad network, another age of server. */
export class Door {
  constructor(private readonly url: string) {}

  async call(name: string, fields?: object) {
    const response = await fetch(`${this.url}/__test/${name}`, {
      method: fields ? 'POST' : 'GET',
      headers: { 'Content-Type': 'application/json' },
      body: fields && JSON.stringify(fields),
    });
    const answer = await response.json();
    if (!response.ok) throw new Error(`${name}: ${answer.error}`);
    return answer;
  }

  /** Makes a call as another member: what somebody else does meanwhile. */
  as(handle: string, method: string, path: string, body?: object) {
    return this.call(`as/${handle}`, { method, path, body });
  }

  /** Writes a message as another member. */
  write(handle: string, room: string, body: string, parentId?: string) {
    return this.as(handle, 'POST', `/api/rooms/${room}/messages`, { body, parentId });
  }

  /** What happens to the next calls of a path. */
  next(rule: Rule) {
    return this.call('next', rule);
  }
}

interface Each {
  door: Door;
  /** A browser of its own. */
  phone: (options?: BrowserContextOptions) => Promise<BrowserContext>;
  /** A browser of its own with nobody signed in, at the app's start. */
  newcomer: () => Promise<Page>;
  /**
   * A browser of its own, signed in as a member of the demo team, at an address of the app. The app itself
   * always comes from the server; it may reach the team over another address.
   */
  person: (handle: string, path?: string, team?: string) => Promise<Page>;
}

export const test = base.extend<Each, { server: RunningServer }>({
  server: [
    async ({}, use) => {
      const server = await startServer({ port: 0, testing: true, web: 'dist/web' });
      await use(server);
      await server.close();
    },
    { scope: 'worker' },
  ],

  door: async ({ server }, use) => {
    const door = new Door(server.url);
    await door.call('clock', { now: NOW.toISOString() });
    await door.call('reset', {});
    await use(door);
  },

  phone: async ({ browser, door: _ready }, use) => {
    const open: BrowserContext[] = [];
    const endless = new Set<string>();
    await use(async (options) => {
      const context = await browser.newContext(options);
      open.push(context);
      findEndless(context, (call) => endless.add(call));
      return context;
    });
    await Promise.all(open.map((context) => context.close()));
    expect([...endless], 'calls that a phone makes without end').toEqual([]);
  },

  newcomer: ({ phone, server }, use) => use(async () => start(await phone(), server.url)),

  person: ({ phone, server }, use) =>
    use(async (handle, path = '/', team = server.url) => {
      const accounts = JSON.stringify(await accountsOf(team, handle));
      const localStorage = [{ name: 'wickloft.accounts.v1', value: accounts }];
      const storageState = { cookies: [], origins: [{ origin: server.url, localStorage }] };
      return start(await phone({ storageState }), `${server.url}${path}`);
    }),
});

/** No screen has a reason to make one call so often in so short a time. */
const MOST_CALLS = 60;
const WITHIN_MS = 5000;

/** Tells of calls that come too often, whatever they ask for: a page that moves on by itself is a loop too. */
function findEndless(context: BrowserContext, tell: (call: string) => void) {
  const last = new Map<string, number[]>();
  context.on('request', (request) => {
    const { pathname } = new URL(request.url());
    if (!pathname.startsWith('/api/')) return;
    const call = `${request.method()} ${pathname}`;
    const times = [...(last.get(call) ?? []), Date.now()].slice(-MOST_CALLS - 1);
    last.set(call, times);
    const [first = 0] = times;
    if (times.length > MOST_CALLS && Date.now() - first < WITHIN_MS) tell(call);
  });
}

async function start(context: BrowserContext, address: string): Promise<Page> {
  const page = await context.newPage();
  await page.clock.setSystemTime(NOW);
  await page.goto(address);
  return page;
}

/** What the phone keeps of a signed-in member of the demo team. */
export async function accountsOf(server: string, handle: string) {
  const response = await fetch(`${server}/api/auth/login`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ email: `${handle}@harbor.example`, password: DEMO_PASSWORD }),
  });
  const { token, me } = await response.json();
  if (!token) throw new Error(`Nobody signs in as ${handle}.`);
  const { id: userId, name, email } = me.user;
  return {
    accounts: [{ server, token, userId, name, email }],
    active: { server, workspaceId: me.workspace.id },
    pendingServer: null,
  };
}
