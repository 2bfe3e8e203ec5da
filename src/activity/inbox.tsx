import { createContext, type ReactNode, use } from 'react';

export interface InboxContext {
  api: { followState(rootId: string): Promise<{ following: boolean }> };
  badge: number;
  /** The messages that the person keeps for later. */
  savedIds: ReadonlySet<string>;
  save(messageId: string): Promise<unknown>;
  unsave(messageId: string): Promise<unknown>;
  markUnread(messageId: string): Promise<unknown>;
  follow(rootId: string, change: { following: boolean }): Promise<unknown>;
}

const Inbox = createContext<InboxContext | null>(null);

export function InboxProvider({ children }: { children: ReactNode }) {
  return <Inbox value={null}>{children}</Inbox>;
}

/** Null when the server has no inbox. */
export function useOptionalInbox(): InboxContext | null {
  return use(Inbox);
}
