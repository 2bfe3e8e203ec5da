import { useIsFocused } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import type { ConversationRecord } from '#/core/records/conversations';
import { takeLeaving } from '#/core/workspace/leaving';
import { goBack } from '#/ui/navigation';
import { useToast } from '#/ui/toast';

/** The conversations of which a thread on top has told already: the one below only leads on. */
const told = new Set<string>();

/**
 * Tells the person that a conversation they had on screen, or a thread in it, isn't theirs anymore, and leads back.
 * Another screen may cover this one: then both wait until it is in front again. Answers whether it was shown.
 */
export function useFarewell(conversation: ConversationRecord | undefined): boolean {
  const focused = useIsFocused();
  const toast = useToast();
  const last = useRef<ConversationRecord>(null);
  const [wasShown, setWasShown] = useState(false);
  if (conversation && !wasShown) setWasShown(true);

  useEffect(() => {
    if (conversation) {
      last.current = conversation;
      told.delete(conversation.id);
    } else if (last.current && focused) {
      const { id, kind, name } = last.current;
      last.current = null;
      const place = kind === 'room' ? `#${name}` : 'this conversation';
      const how = takeLeaving(id);
      // Whoever deleted it says so where that was done.
      if (!how && !told.has(id)) toast.fail(`You're no longer in ${place}`);
      else if (how === 'left') toast.show(`You left ${place}`);
      told.add(id);
      goBack();
    }
  }, [conversation, focused, toast]);

  return wasShown;
}
