import { createBus } from '#/core/bus';
import { listOf, orElse, recordOf, text } from '#/core/records/check';
import { readSecret, writeSecret } from './preferences';

/** One signed-in server. */
export interface Account {
  server: string;
  token: string;
  userId: string;
  name: string;
  email: string;
}

type Person = Pick<Account, 'server' | 'userId'>;

export interface AccountsDocument {
  /** At most one for each server, the latest sign-in last. */
  accounts: Account[];
  active: { server: string; workspaceId: string | null } | null;
  /** A server that was chosen and not yet signed in to. */
  pendingServer: string | null;
}

/** The account at work; null when nobody is signed in to the active server. */
export function activeAccount({ accounts, active }: AccountsDocument): Account | null {
  return accounts.find(({ server }) => server === active?.server) ?? null;
}

/** Another person signed in to the same server is another account. */
export function samePerson(a: Person, b: Person): boolean {
  return a.server === b.server && a.userId === b.userId;
}

/** Who is signed in where. Read at once, so that the first screen knows; every change is a new document. */
export function createAccounts() {
  let document = load();
  const changes = createBus();

  function change(fields: Partial<AccountsDocument>) {
    document = { ...document, ...fields };
    writeSecret(JSON.stringify(document));
    changes.emit();
  }

  return {
    get snapshot(): AccountsDocument {
      return document;
    },

    subscribe: changes.subscribe,

    signedIn(account: Account, workspaceId: string | null): void {
      change({
        accounts: [...others(account.server), account],
        active: { server: account.server, workspaceId },
        pendingServer: null,
      });
    },

    setActive(server: string, workspaceId: string | null): void {
      change({ active: { server, workspaceId }, pendingServer: null });
    },

    setPendingServer(server: string | null): void {
      change({ pendingServer: server });
    },

    updateAccount(server: string, fields: Partial<Account>): void {
      change({
        accounts: document.accounts.map((account) =>
          account.server === server ? { ...account, ...fields } : account,
        ),
      });
    },

    remove(server: string): void {
      const accounts = others(server);
      const next = accounts[0] ? { server: accounts[0].server, workspaceId: null } : null;
      change({
        accounts,
        active: document.active?.server === server ? next : document.active,
        pendingServer: accounts.length > 0 ? null : server,
      });
    },
  };

  function others(server: string): Account[] {
    return document.accounts.filter((account) => account.server !== server);
  }
}

const asDocument = recordOf<AccountsDocument>({
  accounts: listOf(
    recordOf<Account>({
      server: text,
      token: text,
      userId: text,
      name: orElse(text, ''),
      email: orElse(text, ''),
    }),
  ),
  active: orElse(recordOf({ server: text, workspaceId: orElse(text, null) }), null),
  pendingServer: orElse(text, null),
});

function load(): AccountsDocument {
  const nobody: AccountsDocument = { accounts: [], active: null, pendingServer: null };
  try {
    return asDocument(JSON.parse(readSecret() ?? 'null')) ?? nobody;
  } catch {
    return nobody;
  }
}

// Last: it reads what is stored with the checks above.
export const accounts = createAccounts();
