import { useEffect, useRef, useState } from 'react';
import { Text, View } from 'react-native';
import type { ConversationRecord, PastChat } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord } from '#/core/records/messages';
import type { Api } from '#/core/server/api';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { changeHeld, isMessageChange } from '#/core/workspace/messageLists';
import { PAGE_SIZE } from '#/core/workspace/state';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Icon } from '#/ui/icon';
import { useStillOpen } from '#/ui/stillOpen';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';

/** No further page is asked for once so many messages are there. */
const ENOUGH_MESSAGES = 1000;

interface PastView {
  chat: PastChat;
  /** Oldest first; absent while they load. */
  messages?: MessageRecord[];
}

/** Reading an earlier conversation of a private agent chat in place of the live one. */
export function usePastChat({ id: chatId }: ConversationRecord) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const toast = useToast();
  const { run } = useBusy();
  const [view, setView] = useState<PastView | null>(null);
  const picked = useRef<PastChat>(null);
  const stillOpen = useStillOpen();
  useEffect(() => onWorkspaceEvent((event) => setView((shown) => afterEvent(shown, event))), []);

  const show = (chat: PastChat | null) => {
    picked.current = chat;
    setView(chat && { chat });
  };
  const close = () => show(null);

  const pick = async (chat: PastChat) => {
    if (chat.current) return close();
    show(chat);
    try {
      const messages = await loadPast(api, chatId, chat.id);
      // The person may have picked another conversation meanwhile.
      if (picked.current === chat) setView({ chat, messages });
    } catch (error) {
      if (picked.current !== chat) return;
      toast.fail(error, "Couldn't open it.");
      close();
    }
  };

  /** Shows the conversation that holds a message of this chat. Answers whether it is shown. */
  const showHolding = async (message: MessageRecord): Promise<boolean> => {
    const before = picked.current;
    const overtaken = () => picked.current !== before || !stillOpen();
    const take = (found: PastView | undefined) => {
      if (overtaken()) return false;
      if (!found) {
        toast.fail("This message is in an earlier conversation that can't be shown.");
        return false;
      }
      picked.current = found.chat;
      setView(found);
      return true;
    };
    try {
      return take(await findHolding(api, chatId, message));
    } catch (error) {
      if (!overtaken()) toast.fail(error, "Couldn't open the conversation that it is in.");
      return false;
    }
  };

  /** Makes the shown conversation the live one again. */
  const goOn = () =>
    run(async () => {
      if (!view) return;
      const { id, title } = view.chat;
      await api.continueChatConversation(chatId, id);
      // The person may have opened another conversation meanwhile.
      if (picked.current?.id === id) close();
      toast.show(`Back in “${(title ?? '').slice(0, 40).trimEnd()}”`);
    });

  return { view, pick, showHolding, close, goOn };
}

/** The server can't say which conversation a message is in: we search each that was going on at that time. */
async function findHolding(
  api: Api,
  chatId: string,
  { id, createdAt }: MessageRecord,
): Promise<PastView | undefined> {
  const chats = await api.chatConversations(chatId);
  for (const chat of chats.filter((one) => covers(one, createdAt))) {
    const messages = await loadPast(api, chatId, chat.id);
    if (messages.some((message) => message.id === id)) return { chat, messages };
  }
  return undefined;
}

/** A conversation that was continued later spans others too. */
function covers({ startedAt, lastMessageAt }: PastChat, time: string): boolean {
  return startedAt <= time && time <= (lastMessageAt ?? '');
}

/** The workspace keeps only the live conversation up to date: an earlier one takes in its events here. */
function afterEvent(view: PastView | null, event: WorkspaceEvent): PastView | null {
  if (!view?.messages || !isMessageChange(event)) return view;
  const messages = changeHeld(view.messages, event);
  return messages === view.messages ? view : { ...view, messages };
}

async function loadPast(api: Api, chatId: string, pastId: string): Promise<MessageRecord[]> {
  let messages: MessageRecord[] = [];
  let page: MessageRecord[];
  do {
    page = await api.chatConversationMessages(chatId, pastId, messages[0]?.createdAt);
    messages = [...page, ...messages];
  } while (page.length >= PAGE_SIZE && messages.length < ENOUGH_MESSAGES);
  return messages;
}

interface PastBannerProps {
  chat: PastChat;
  onBack: () => void;
  /** Absent where the person can't write, and when the live conversation is shown. */
  onContinue?: () => void;
}

export function PastBanner({ chat, onBack, onContinue }: PastBannerProps) {
  const today = useToday();
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.banner}>
      <View style={styles.line}>
        <Icon name="clock" size={14} color={c.textMuted} />
        <Text numberOfLines={1} style={styles.when}>
          {chat.current
            ? 'Further up in this conversation'
            : `Earlier conversation · ${formatDay(chat.startedAt, today)}`}
        </Text>
      </View>
      <View style={styles.line}>
        <Text numberOfLines={1} style={styles.title}>
          {chat.title}
        </Text>
        <Button variant="ghost" size="sm" onPress={onBack}>
          Back
        </Button>
        {onContinue && (
          <Button variant="secondary" size="sm" onPress={onContinue}>
            Continue
          </Button>
        )}
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  banner: {
    gap: 2,
    paddingVertical: 8,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: c.lineFaint,
    backgroundColor: c.surfaceSunken,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  when: { ...type.meta, color: c.textFaint, flexShrink: 1 },
  title: { ...type.small, flex: 1, fontWeight: '600', color: c.textStrong },
}));
