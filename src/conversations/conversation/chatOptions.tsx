/*
 * Lists what a person can do with a private agent chat, from starting it anew to choosing its
 * notifications. ChatOptions draws the sheet, and the body is a component of its own inside it,
 * where it gets hold of that sheet through useSheet. Actions that reset the chat or lead elsewhere
 * are handed to `sheet.close` rather than run directly.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Action, ActionList } from '#/ui/controls/lists';
import { openScreen } from '#/ui/navigation';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { type NotifyChoice, NotifyChoices } from '../infoSheet/notifyChoices';
import { Scheduled } from '../infoSheet/scheduled';

interface ChatOptionsProps {
  chat: ConversationRecord;
  agent: Member;
  onClose: () => void;
  onPast: () => void;
}

/** What can be done with a private agent chat. */
export function ChatOptions({ onClose, ...body }: ChatOptionsProps) {
  return (
    <Sheet title={body.agent.displayName} sub="Private chat" onClose={onClose}>
      <ChatOptionsBody {...body} />
    </Sheet>
  );
}

const LEVELS: NotifyChoice[] = [
  { level: 'all', label: 'Every answer' },
  { level: 'mentions', label: 'Only answers to me', detail: 'Recommended' },
  { level: 'off', label: 'Nothing' },
];

function ChatOptionsBody({ chat, agent, onPast }: Omit<ChatOptionsProps, 'onClose'>) {
  // Resetting needs an agent the person may use and at least one record of kind 'message' on the
  // phone. A chat that isn't loaded counts as empty, and system lines alone don't enable it.
  const { api, canReset } = useWorkspaceValue((workspace) => ({
    api: workspace.api,
    canReset:
      workspace.canUseAgent(agent) &&
      (workspace.state.messages.get(chat.id) ?? []).some(({ kind }) => kind === 'message'),
  }));
  const sheet = useSheet();
  const toast = useToast();
  const name = agent.displayName;

  // Success is announced only after the server has answered. A failure is caught here and shown as
  // a toast, so it doesn't reach `sheet.close` as a rejected promise.
  const reset = async () => {
    try {
      await api.resetAgentChat(chat.id);
      toast.show(`New conversation. ${name} starts fresh.`);
    } catch (error) {
      toast.fail(error);
    }
  };

  return (
    <>
      <ActionList style={{ marginBottom: 12 }}>
        <Action
          icon="square-pen"
          label="Start a new conversation"
          sub="A fresh session. This one stays under Past conversations."
          disabled={!canReset}
          onPress={() => sheet.close(reset)}
        />
        <Action icon="history" label="Past conversations" onPress={() => sheet.close(onPast)} />
        <Action
          icon="agent"
          label={`About ${name}`}
          chevron
          onPress={() => sheet.close(() => openScreen(`/agent/${agent.id}`))}
        />
        <Action
          icon="brain"
          label="What it remembers"
          chevron
          onPress={() => sheet.close(() => openScreen(`/agent/${agent.id}?tab=memory`))}
        />
      </ActionList>
      <NotifyChoices
        conversation={chat}
        choices={LEVELS}
        done={(level) =>
          level === 'off' ? `Muted your chat with ${name}` : `You'll be notified when ${name} answers`
        }
      />
      <Scheduled roomId={chat.id} />
    </>
  );
}
