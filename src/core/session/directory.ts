import { useEffect, useState } from 'react';
import { poll } from '#/core/polling';
import { createApi } from '#/core/server/api';
import { type Account, accounts, samePerson } from './accounts';
import type { DirectoryEntry } from './context';

const POLL_MS = 60_000;

/** The workspaces of every account, asked for again each minute, when the app comes back, and whenever `occasion` changes. */
export function useDirectory(saved: Account[], occasion: string | undefined) {
  const [directory, setDirectory] = useState<DirectoryEntry[]>([]);
  const persons = saved.map(({ server, userId }) => `${server}|${userId}`).join();

  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of `occasion` starts over.
  useEffect(() => {
    if (!persons) return;
    return poll(() => lookAround(setDirectory), POLL_MS);
  }, [persons, occasion]);

  return {
    // Not the workspaces of someone who signed out since the last poll.
    directory: directory.filter(({ account }) => saved.some((other) => samePerson(other, account))),
    refreshDirectory: () => lookAround(setDirectory),
  };
}

async function lookAround(
  setDirectory: (next: (previous: DirectoryEntry[]) => DirectoryEntry[]) => void,
): Promise<void> {
  const entries = await Promise.all(accounts.snapshot.accounts.map(lookUp));
  setDirectory((previous) =>
    entries.map((entry) => {
      if (entry.reachable) return entry;
      const known = previous.find(({ account }) => samePerson(account, entry.account));
      return known ? { ...entry, workspaces: known.workspaces, lastSeenAt: known.lastSeenAt } : entry;
    }),
  );
}

async function lookUp(account: Account): Promise<DirectoryEntry> {
  try {
    const workspaces = await createApi(account.server, account.token, null).workspaces();
    return { account, workspaces, reachable: true, lastSeenAt: new Date().toISOString() };
  } catch {
    return { account, workspaces: [], reachable: false, lastSeenAt: null };
  }
}
