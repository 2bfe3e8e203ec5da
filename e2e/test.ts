/// <reference path="../src/platform/testing.web.ts" />
import { type BrowserContext, test as base, type Page } from '@playwright/test';
import { DEMO_PASSWORD } from '../server/seed/seed';
import { type RunningServer, startServer } from '../server/start';
import type { Rule } from '../server/testDoor';

export { expect } from '@playwright/test';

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

  newcomer: async ({ browser, server, door: _ready }, use) => {
    const open: BrowserContext[] = [];
    await use(async () => {
      const context = await browser.newContext();
      open.push(context);
      return start(context, server.url);
    });
    await Promise.all(open.map((context) => context.close()));
  },

  person: async ({ browser, server, door: _ready }, use) => {
    const open: BrowserContext[] = [];
    await use(async (handle, path = '/', team = server.url) => {
      const accounts = JSON.stringify(await accountsOf(team, handle));
      const localStorage = [{ name: 'wickloft.accounts.v1', value: accounts }];
      const context = await browser.newContext({
        storageState: { cookies: [], origins: [{ origin: server.url, localStorage }] },
      });
      open.push(context);
      return start(context, `${server.url}${path}`);
    });
    await Promise.all(open.map((context) => context.close()));
  },
});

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
