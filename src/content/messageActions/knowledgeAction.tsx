/*
 * Offers a menu entry that asks the server to propose a page from the message, then confirms it in
 * a toast with a shortcut to the knowledge screen.
 */
import { useAfterwards } from '#/ui/afterwards';
import { Action } from '#/ui/controls/lists';
import { openScreen } from '#/ui/navigation';
import { useToast } from '#/ui/toast';
import { useMessageActionsApi } from './api';
import type { MessageActionProps } from './types';

/** Proposes a page made from a message, for the people of its room. */
export function KnowledgeAction({ message, conversation }: MessageActionProps) {
  const api = useMessageActionsApi();
  const afterwards = useAfterwards();
  const toast = useToast();
  const room = `#${conversation.name}`;

  async function save() {
    // Awaited before the toast, so a call that fails never announces a proposal.
    await api.saveToKnowledge(message.id);
    toast.show(`Proposed in Knowledge. Only ${room}'s members can see it.`, {
      duration: 5000,
      action: { label: 'Review', onPress: () => openScreen('/knowledge') },
    });
  }

  return (
    <Action
      icon="book-open"
      label="Save to knowledge"
      sub={`Proposes a page only ${room} sees`}
      onPress={afterwards(save)}
    />
  );
}
