import { createContext, type ReactNode, use } from 'react';

export interface InboxContext {
  badge: number;
}

const Inbox = createContext<InboxContext | null>(null);

export function InboxProvider({ children }: { children: ReactNode }) {
  return <Inbox value={null}>{children}</Inbox>;
}

/** Null when the server has no inbox. */
export function useOptionalInbox(): InboxContext | null {
  return use(Inbox);
}
