import { useRef } from 'react';
import { View } from 'react-native';
import type { ConversationRecord, NotifyLevel } from '#/core/records/conversations';
import { useWorkspaceNow } from '#/core/workspace/context';
import { Choice } from '#/ui/controls/choice';
import { Label } from '#/ui/controls/text';
import { useToast } from '#/ui/toast';
import { findConversation } from '../lookup';

export interface NotifyChoice {
  level: NotifyLevel;
  label: string;
  detail?: string;
}

interface NotifyChoicesProps {
  conversation: ConversationRecord;
  choices: NotifyChoice[];
  /** What a toast says once a level was set. */
  done: (level: NotifyLevel) => string;
}

/** What in a conversation the person is notified about. */
export function NotifyChoices({ conversation, choices, done }: NotifyChoicesProps) {
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();

  /** What was chosen last, while the server is being told. */
  const wanted = useRef<NotifyLevel>(null);

  const choose = (level: NotifyLevel) => {
    const telling = wanted.current !== null;
    wanted.current = level;
    if (!telling) tell(level);
  };

  // We send one choice after the other: of two at once nobody knows which the server takes last.
  const tell = async (level: NotifyLevel) => {
    const isLast = () => wanted.current === level;
    try {
      const changed = await workspaceNow().api.setNotify(conversation.id, level);
      // New messages may have changed the conversation meanwhile.
      const current = findConversation(workspaceNow(), conversation.id);
      if (current) workspaceNow().upsertConversation({ ...current, ...changed });
      if (isLast()) toast.show(done(level));
    } catch (error) {
      if (isLast()) toast.fail(error);
    }
    if (wanted.current && !isLast()) tell(wanted.current);
    else wanted.current = null;
  };

  return (
    <View role="radiogroup" aria-label="Notify me about">
      <Label style={{ marginTop: 4 }}>Notify me about</Label>
      <View style={{ gap: 8 }}>
        {choices.map(({ level, ...words }) => (
          <Choice key={level} {...words} on={conversation.notify === level} onPress={() => choose(level)} />
        ))}
      </View>
    </View>
  );
}
