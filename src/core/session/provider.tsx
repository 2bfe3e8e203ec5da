import { type ReactNode, useEffect, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import { type Api, createApi } from '#/core/server/api';
import { onSignedOut } from '#/core/server/request';
import { forgetWritten } from '#/core/written/written';
import { type Account, accounts, activeAccount, samePerson } from './accounts';
import { cacheKey, clearCache } from './cache';
import { type BeforeSignOut, type LeftPlace, type Onboarding, Session, type SessionContext } from './context';
import { useDirectory } from './directory';
import { useOwnRecord } from './ownRecord';
import { writePref } from './preferences';

/** Who is signed in, and where they are at work. Stands above everything that talks to a server. */
export function SessionProvider({ children }: { children: ReactNode }) {
  const saved = useSyncExternalStore(accounts.subscribe, readAccounts, readAccounts);
  const account = activeAccount(saved);
  /** Who signed in and isn't set up yet. */
  const [newcomer, setNewcomer] = useState<Pick<Account, 'server' | 'userId'> | null>(null);
  const [left, setLeft] = useState<LeftPlace | null>(null);
  const beforeSignOut = useRef<BeforeSignOut | null>(null);
  /** The token of somebody who is signing out: if the server already refuses it, that is no news to them. */
  const leaving = useRef<string>(undefined);

  const server = account?.server ?? saved.pendingServer ?? '';
  const token = account?.token ?? null;
  const workspaceId = account ? (saved.active?.workspaceId ?? null) : null;
  // A new client means a new account or workspace: everything that was loaded with it is loaded again.
  const api = useMemo(() => createApi(server, token, workspaceId), [server, token, workspaceId]);

  const own = useOwnRecord(api, account, setLeft);
  const { directory, refreshDirectory } = useDirectory(saved.accounts, own.me?.workspace?.id);

  useEffect(() => {
    const stopForgetting = accounts.subscribe(forgetLeavers());
    const stopListening = onSignedOut((server, token) => {
      const atWork = activeAccount(accounts.snapshot);
      const here = atWork?.server === server && atWork.token === token;
      if (here && token !== leaving.current) setLeft({ server });
      removeAccount(server, token);
    });
    return () => {
      stopForgetting();
      stopListening();
    };
  }, []);

  let onboarding: Onboarding | null = null;
  if (account && newcomer && samePerson(account, newcomer)) onboarding = AT_SIGN_IN;
  else if (own.me?.workspaces.length === 0) onboarding = WITHOUT_WORKSPACE;

  const session: SessionContext = {
    accounts: saved.accounts,
    account,
    pendingServer: saved.pendingServer,
    me: own.me,
    status: own.status,
    error: own.error,
    api,
    directory,
    onboarding,
    left,
    chooseServer: accounts.setPendingServer,
    cancelPendingServer: () => accounts.setPendingServer(null),

    completeSignIn(server, token, me, mode) {
      if (!me.user) return;
      const { id, name, email } = me.user;
      own.show(server, me);
      accounts.signedIn({ server, token, userId: id, name, email }, me.workspace?.id ?? null);
      setNewcomer(mode === 'signup' || me.workspaces.length === 0 ? { server, userId: id } : null);
    },

    async signOut() {
      if (!account) return;
      leaving.current = account.token;
      await Promise.race([farewells(api, beforeSignOut.current), pause(LONGEST_FAREWELL)]);
      removeAccount(account.server, account.token);
      // Only here: somebody whom the server has signed out finds their texts again.
      forgetWritten(account);
    },

    switchWorkspace(server, workspaceId) {
      setNewcomer(null);
      accounts.setActive(server, workspaceId);
    },

    finishOnboarding(workspaceId) {
      const active = activeAccount(accounts.snapshot);
      // Who began it may have been signed out meanwhile.
      if (!account || !active || !samePerson(account, active)) return;
      setNewcomer(null);
      if (workspaceId) accounts.setActive(account.server, workspaceId);
      own.reload();
    },

    setBeforeSignOut(hook) {
      beforeSignOut.current = hook;
    },

    refreshMe: own.refresh,
    refreshDirectory,
    retry: own.reload,
  };

  return <Session value={session}>{children}</Session>;
}

const AT_SIGN_IN: Onboarding = { from: 'start' };
const WITHOUT_WORKSPACE: Onboarding = { from: 'workspace' };

const readAccounts = () => accounts.snapshot;

/** Removes the account that had this token, and not one that signed in to the same server since. */
function removeAccount(server: string, token: string): void {
  if (accounts.snapshot.accounts.some((account) => account.server === server && account.token === token)) {
    accounts.remove(server);
  }
}

/** An accounts listener: what the phone remembers of someone who left isn't for the next person on it. */
function forgetLeavers(): () => void {
  let before = accounts.snapshot.accounts;
  // A phone can lose the key to the list of accounts. Their data would stay, for whoever signs in next.
  if (before.length === 0) clearCache('');
  return () => {
    const after = accounts.snapshot.accounts;
    for (const account of before) {
      if (after.some((other) => samePerson(other, account))) continue;
      clearCache(cacheKey('me', account.server, ''));
      clearCache(cacheKey(account.server, ''));
      // What they searched for is kept for all workspaces together.
      writePref('search.recent', null);
    }
    before = after;
  };
}

/** How long a person who signs out waits for a server that may be out of reach. */
const LONGEST_FAREWELL = 4000;

/** Tells the phone's services and the server. Signing out goes on whatever becomes of it. */
async function farewells(api: Api, beforeSignOut: BeforeSignOut | null): Promise<void> {
  await settled(async () => beforeSignOut?.(api));
  await settled(api.logout);
}

const pause = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

async function settled(farewell: () => Promise<unknown>): Promise<void> {
  try {
    await farewell();
  } catch {}
}
