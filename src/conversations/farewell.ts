import { useIsFocused } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import type { ConversationRecord } from '#/core/records/conversations';
import { takeLeaving } from '#/core/workspace/leaving';
import { goBack } from '#/ui/navigation';
import { useToast } from '#/ui/toast';

/** The conversations whose loss a screen has announced: another screen of the same one just closes. */
const told = new Set<string>();

/**
 * Tells the person that a conversation they had on screen, or a thread in it, isn't theirs anymore, and goes
 * back. While another screen covers this one, both wait. Answers whether the conversation was shown here.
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
      // If the person has deleted it on this phone, the screen where they did so has told them.
      if (!how && !told.has(id)) toast.fail(`You're no longer in ${place}`);
      else if (how === 'left') toast.show(`You left ${place}`);
      told.add(id);
      goBack();
    }
  }, [conversation, focused, toast]);

  return wasShown;
}
