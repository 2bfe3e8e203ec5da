import { createContext, use } from 'react';
import type { Me, WorkspaceSummary } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import type { Account } from './accounts';

/** One account with its workspaces, for the workspace switcher. */
export interface DirectoryEntry {
  account: Account;
  workspaces: WorkspaceSummary[];
  /** Whether the last poll succeeded; without it `workspaces` are those of the last good one. */
  reachable: boolean;
  lastSeenAt: string | null;
}

/** Where onboarding began: at sign-in, or for someone who has no workspace. */
export interface Onboarding {
  from: 'start' | 'workspace';
}

/** Where the person was at work until the server sent them away. */
export interface LeftPlace {
  server: string;
  /** Absent when they were signed out; null when its name isn't known. */
  workspace?: string | null;
}

export type BeforeSignOut = (api: Api) => Promise<unknown>;

export interface SessionContext {
  accounts: Account[];
  account: Account | null;
  /** A server that was chosen and not yet signed in to. */
  pendingServer: string | null;
  /** The person's own record for the active account and workspace; the cached one until the server answers. */
  me: Me | null;
  status: 'ready' | 'loading' | 'error';
  error: string | null;
  /** The active account's client, or one for the pending server. */
  api: Api;
  directory: DirectoryEntry[];
  onboarding: Onboarding | null;
  /** Where the server last sent the person away from; a new object each time. */
  left: LeftPlace | null;
  chooseServer(server: string): void;
  cancelPendingServer(): void;
  completeSignIn(server: string, token: string, me: Me, mode: 'login' | 'signup'): void;
  signOut(): Promise<void>;
  switchWorkspace(server: string, workspaceId: string | null): void;
  refreshMe(): Promise<void>;
  refreshDirectory(): Promise<void>;
  finishOnboarding(workspaceId?: string | null): void;
  /** The one thing to do with the still valid client before a sign-out. */
  setBeforeSignOut(hook: BeforeSignOut | null): void;
  retry(): void;
}

export const Session = createContext<SessionContext | null>(null);

export function useSession(): SessionContext {
  const session = use(Session);
  if (!session) throw new Error('useSession outside SessionProvider');
  return session;
}
