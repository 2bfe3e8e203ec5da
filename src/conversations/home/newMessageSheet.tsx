/*
 * Holds the picked people for a new conversation and shares them between the list and the button
 * at the foot. The button appears with the first pick and goes with the last. Pressing it asks the
 * server for the conversation, stores the answer and then closes the sheet towards it.
 */
import { useState } from 'react';
import { firstName, joinNames } from '#/core/text/format';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { openConversation } from '#/ui/navigation';
import { Sheet, useSheet } from '#/ui/sheet';
import { NewMessageBody } from './newMessageBody';

/** Starts a conversation: with one person, a group, an agent or a relay. */
export function NewMessageSheet({ onClose }: { onClose: () => void }) {
  const [picked, setPicked] = useState<string[]>([]);
  return (
    <Sheet
      full
      scroll={false}
      title="New message"
      onClose={onClose}
      foot={picked.length > 0 && <NewMessageFoot picked={picked} />}
    >
      <NewMessageBody picked={picked} onPicked={setPicked} />
    </Sheet>
  );
}

/**
 * Separate from NewMessageSheet because useSheet has to be called beneath the Sheet that the other
 * one renders.
 */
function NewMessageFoot({ picked }: { picked: string[] }) {
  const { close } = useSheet();
  const workspaceNow = useWorkspaceNow();
  const names = useWorkspaceValue(({ displayName }) => picked.map((id) => firstName(displayName(id))));
  const { busy, run } = useBusy();

  // The order matters: the conversation is in the local workspace before its screen opens. If
  // openDm fails, neither the store nor the sheet is touched, and the picks remain.
  const start = async () => {
    const { api, upsertConversation } = workspaceNow();
    const conversation = await api.openDm(picked);
    upsertConversation(conversation);
    close(() => openConversation(conversation.id));
  };

  return (
    <Button full size="lg" busy={busy} onPress={() => run(start)}>
      {names.length === 1 ? `Message ${names[0]}` : `Start group with ${joinNames(names)}`}
    </Button>
  );
}
