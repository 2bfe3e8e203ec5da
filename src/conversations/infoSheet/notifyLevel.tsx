import { View } from 'react-native';
import type { ConversationRecord, NotifyLevel as Level } from '#/core/records/conversations';
import { reasonOf } from '#/core/server/reason';
import { useWorkspaceNow } from '#/core/workspace/context';
import { mentionsLabel } from '#/core/workspace/messages';
import { isWatching } from '#/core/workspace/rules';
import { Choice } from '#/ui/controls/switch';
import { Label } from '#/ui/controls/text';
import { useToast } from '#/ui/toast';
import { findConversation } from '../place/place';

/** What in a conversation the person is notified about. */
export function NotifyLevel({ conversation }: { conversation: ConversationRecord }) {
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const room = conversation.kind === 'room';

  const choose = async (level: Level) => {
    const { api, upsertConversation } = workspaceNow();
    try {
      const changed = await api.setNotify(conversation.id, level);
      // Messages may have come in meanwhile.
      upsertConversation({
        ...(findConversation(workspaceNow(), conversation.id) ?? conversation),
        ...changed,
      });
      toast.show('Notifications updated');
    } catch (error) {
      toast.show(reasonOf(error));
    }
  };

  const choices: { level: Level; label: string; detail?: string }[] = [
    { level: 'all', label: 'Every message' },
    {
      level: 'mentions',
      label: room ? mentionsLabel(conversation) : 'Only @mentions and agent replies',
      detail: 'Recommended',
    },
    {
      level: 'off',
      label: 'Nothing',
      detail:
        !room && isWatching(conversation)
          ? 'How watching starts: an unread dot, no push.'
          : "Muted. You'll still see unread counts.",
    },
  ];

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
