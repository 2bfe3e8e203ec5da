import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';
import { useHoldingPlace } from '#/content/blocks/held';
import { setOnScreenConversation } from '#/core/push/onScreen';
import { useWorkspaceValue } from '#/core/workspace/context';

let holder: object | null = null;

/**
 * Marks a conversation, or one of its threads, as what the person reads for as long as the calling screen is in
 * front.
 */
export function useOnScreenConversation(conversationId: string, rootId?: string): void {
  useHoldingPlace(conversationId);
  const focused = useIsFocused();
  const setActiveConversation = useWorkspaceValue((workspace) => workspace.setActiveConversation);

  useEffect(() => {
    if (!focused || !conversationId) return;
    const mark = (id: string | null) => {
      setActiveConversation(id, id && rootId);
      setOnScreenConversation(id);
    };
    const self = {};
    holder = self;
    mark(conversationId);
    return () => {
      // A thread that opened over its own conversation holds the mark already, with the same id.
      if (holder !== self) return;
      holder = null;
      mark(null);
    };
  }, [focused, conversationId, rootId, setActiveConversation]);
}
