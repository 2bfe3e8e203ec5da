import { PROJECT_ID } from '#/core/build';
import { createBus } from '#/core/bus';
import { inTime } from '#/core/inTime';
import type { PushPrefs } from '#/core/records/account';
import type { Api } from '#/core/server/api';
import { readJson, readPref, writeJson, writePref } from '#/core/session/preferences';
import { useSourceValue } from '#/core/source';
import { deviceName } from '#/platform/device';
import { requestPushToken } from '#/platform/push';
import { permissionState } from './permission';

/** This phone as the servers know it: its push token, and what each may notify it about. */

const DEFAULT_PUSH_PREFS: PushPrefs = {
  messages: true,
  approvals: true,
  agents: true,
  todos: true,
  preview: true,
};

const TOKEN = 'push.token';
const prefsOf = (server: string) => `push.prefs|${server}`;

/** The push service's calls have no end of their own. */
const PATIENCE = 60_000;

let asked: Promise<string | null> | null = null;

/** The phone's push token, asked for until it comes. Null when the build has no push, or after a failure. */
export function pushToken(): Promise<string | null> {
  if (!PROJECT_ID) return Promise.resolve(null);
  asked ??= inTime(requestPushToken(PROJECT_ID), PATIENCE).then(
    (token) => {
      writePref(TOKEN, token);
      return token;
    },
    () => {
      asked = null;
      return null;
    },
  );
  return asked;
}

export function savedToken(): string | null {
  return readPref(TOKEN);
}

export function pushPrefs(server: string): PushPrefs {
  return readJson(prefsOf(server), DEFAULT_PUSH_PREFS);
}

const changes = createBus();
const noted = { subscribe: changes.subscribe, current: () => null };

/** The push settings for the switches, which stand on two screens. */
export function usePushPrefs(server: string): PushPrefs {
  return useSourceValue(noted, () => pushPrefs(server));
}

/** The clients whose server knows this phone, with the switches as they stand. */
const informed = new WeakSet<Api>();

/** The clients of accounts that are signing out. */
const leaving = new WeakSet<Api>();

/** Registers the phone with a server that doesn't know it yet, if it may notify. Safe to call at any time. */
export async function keepRegistered(api: Api): Promise<void> {
  if (informed.has(api)) return;
  // Noted before the answer: this may be called again meanwhile.
  informed.add(api);
  if (!(await register(api).catch(() => false))) informed.delete(api);
}

/** Lets a server notify this phone, and tells whether it now does. */
async function register(api: Api): Promise<boolean> {
  const token = (await permissionState()) === 'granted' && (await pushToken());
  // The push service takes its time, and the connection may come back while somebody leaves.
  if (!token || leaving.has(api)) return false;
  await api.registerDevice({
    token,
    platform: 'android',
    name: (deviceName || 'Android phone').slice(0, 80),
    prefs: pushPrefs(api.server),
  });
  return true;
}

/** Servers are told of one change after the other: a switch pressed twice would end there as it was in between. */
let telling: Promise<unknown> = Promise.resolve();

/** Changes what the server notifies about. The phone's own record holds, whether or not the server hears. */
export async function updatePrefs(api: Api, patch: Partial<PushPrefs>): Promise<PushPrefs> {
  const prefs = { ...pushPrefs(api.server), ...patch };
  writeJson(prefsOf(api.server), prefs);
  changes.emit();
  const token = savedToken();
  if (token) {
    telling = telling.then(() => api.updateDevice(token, patch).catch(() => informed.delete(api)));
    await telling;
  }
  return prefs;
}

/** Ends the server's notifications to this phone, before a sign-out. */
export async function unregisterFrom(api: Api): Promise<void> {
  leaving.add(api);
  const token = savedToken();
  if (token) await api.unregisterDevice(token).catch(() => {});
}
