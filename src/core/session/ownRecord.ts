import { useEffect, useMemo, useState } from 'react';
import { asMe } from '#/core/records/check';
import type { Me } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import { reasonOf } from '#/core/server/reason';
import { type Account, accounts, activeAccount } from './accounts';
import { cachedKeys, cacheKey, clearCache, readCache, writeCache } from './cache';
import type { LeftPlace, SessionContext } from './context';

/**
 * The person's own record for the active account and workspace: the cached one until the server
 * answers. Every answer is kept with its owner, so that nothing of the account or workspace left
 * behind shows over the new one.
 */
export function useOwnRecord(api: Api, account: Account | null, onLeft: (left: LeftPlace) => void) {
  const [answer, setAnswer] = useState<Answer | null>(null);
  const [failure, setFailure] = useState<{ api: Api; attempt: number; message: string } | null>(null);
  const [attempt, setAttempt] = useState(0);

  const { server, workspaceId } = api;
  const userId = account?.userId ?? null;
  const owner = userId === null ? null : ownerOf(server, userId, workspaceId);
  // Reading takes a look into the database, and the record should stay the same one.
  const cached = useMemo(() => readOwn(server, userId, workspaceId), [server, userId, workspaceId]);

  useEffect(() => {
    if (userId === null) return;
    let replaced = false;
    const isLate = () => replaced || !isActive(api, userId);

    api.me().then(
      (me) => {
        if (!isLate()) setAnswer(follow(api, userId, me, onLeft));
      },
      (error: unknown) => {
        // A refused token has removed the account by now, so that its failure is a late one too.
        if (!isLate()) setFailure({ api, attempt, message: reasonOf(error) });
      },
    );
    return () => {
      replaced = true;
    };
  }, [api, userId, attempt, onLeft]);

  // Only after the old workspace has left the screen: before that it would save its data again.
  useEffect(() => {
    if (answer?.me) forgetLeft(answer.server, answer.me);
  }, [answer]);

  const me = owner !== null && answer?.owner === owner ? answer.me : cached;
  const failed = failure?.api === api && failure.attempt === attempt;
  const waiting = userId !== null && !me;
  let status: SessionContext['status'] = 'ready';
  if (waiting) status = failed ? 'error' : 'loading';

  return {
    me,
    status,
    error: waiting && failed ? failure.message : null,

    /** Shows the record that came with a sign-in. */
    show(signedInTo: string, record: Me): void {
      const owner = ownerOf(signedInTo, record.user.id, record.workspace?.id ?? null);
      setAnswer({ server: signedInTo, owner, me: record });
    },

    reload(): void {
      // Whoever had no workspace may have been let in by now.
      setAnswer((known) => (known?.me?.workspaces.length === 0 ? { ...known, me: null } : known));
      setAttempt((count) => count + 1);
    },

    async refresh(): Promise<void> {
      const record = await api.me();
      if (userId !== null && isActive(api, userId)) setAnswer(follow(api, userId, record, onLeft));
    },
  };
}

interface Answer {
  server: string;
  owner: string;
  /** Null when the record doesn't count any more. */
  me: Me | null;
}

/** Goes where an answer leads: out, when the server no longer knows the person, or to another workspace. */
function follow(api: Api, userId: string, me: Me | null, onLeft: (left: LeftPlace) => void): Answer | null {
  const { server, workspaceId } = api;
  if (!me) {
    onLeft({ server });
    accounts.remove(server);
    return null;
  }
  const place = me.workspace?.id ?? workspaceId;
  if (workspaceId !== null && me.workspace?.id !== workspaceId) {
    const before = readOwn(server, userId, workspaceId);
    // Say so only once: while somebody has no workspace at all, the phone asks again and again.
    if (before || me.workspace) onLeft({ server, workspace: before?.workspace?.name ?? null });
    writeCache(cacheKey('me', server, workspaceId), null);
  }
  followName(server, me);
  if (me.workspace) writeCache(cacheKey('me', server, me.workspace.id), me);
  if (place !== workspaceId) accounts.setActive(server, place);
  return { server, owner: ownerOf(server, userId, place), me };
}

/** Of a workspace that the person isn't in any more nothing stays on the phone but what they have written there. */
function forgetLeft(server: string, { workspace, workspaces }: Me): void {
  const records = cacheKey('me', server, '');
  const places = workspaces.map(({ id }) => id);
  // A list that lacks the very workspace that was asked for tells nothing.
  if (workspace && !places.includes(workspace.id)) return;
  for (const key of cachedKeys(records)) {
    const id = key.slice(records.length);
    if (places.includes(id)) continue;
    writeCache(key, null);
    clearCache(cacheKey(server, id, ''));
  }
}

function ownerOf(server: string, userId: string, workspaceId: string | null): string {
  return [server, userId, workspaceId].join('|');
}

/**
 * Whether `api` still belongs to the person and workspace that are open. The accounts' store knows of a switch
 * before any screen does.
 */
function isActive(api: Api, userId: string): boolean {
  const { snapshot } = accounts;
  const account = activeAccount(snapshot);
  return (
    account?.server === api.server &&
    account.userId === userId &&
    snapshot.active?.workspaceId === api.workspaceId
  );
}

/** The cached record, when it is this person's: someone else may have used the phone before. */
function readOwn(server: string, userId: string | null, workspaceId: string | null): Me | null {
  if (userId === null) return null;
  const cached = asMe(readCache(cacheKey('me', server, workspaceId ?? '')));
  return cached?.user.id === userId ? cached : null;
}

/** The account list shows the person's name without asking the server. */
function followName(server: string, { user }: Me): void {
  if (activeAccount(accounts.snapshot)?.name === user.name) return;
  accounts.updateAccount(server, { name: user.name });
}
