import { createContext, type ReactNode, use } from 'react';

/** What happens when something in a text is tapped, and where the workspace's own emoji are. */
export interface MarkdownHandlers {
  /** Answers true when it has dealt with the link. */
  onLink?(href: string): boolean | undefined;
  onMention?(handle: string): void;
  onRoom?(roomId: string): void;
  emojiUrl?(name: string): string | null | undefined;
}

const Handlers = createContext<MarkdownHandlers>({});

/** Texts inside use these handlers, and none of a provider further out. */
export function MarkdownHandlersProvider({
  value,
  children,
}: {
  value: MarkdownHandlers;
  children: ReactNode;
}) {
  return <Handlers value={value}>{children}</Handlers>;
}

export function useMarkdownHandlers(): MarkdownHandlers {
  return use(Handlers);
}
