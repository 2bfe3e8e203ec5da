import type { ReactNode } from 'react';
import { MarkdownHandlersProvider } from '#/content/markdownHandlers';
import { MessageActionsHost } from '#/content/messageActionsHost';
import { useWorkspace } from '#/core/workspace/context';
import { openProfileByHandle } from './navigation';

/** What a tap on a mention or a room in any text of the workspace does. */
export function MessageHandlers({ children }: { children: ReactNode }) {
  const workspace = useWorkspace();
  return (
    <MarkdownHandlersProvider value={{ onMention: (handle) => openProfileByHandle(workspace, handle) }}>
      {children}
      <MessageActionsHost />
    </MarkdownHandlersProvider>
  );
}
