/*
 * Shows the conversations of a private agent chat as cards in a full sheet and reports the one
 * that is tapped. The sheet's frame is drawn at once, while PastList inside it loads the list and
 * shows a spinner, an error, a hint or the cards. A tap first closes the sheet and then hands the
 * PastChat to onPick; what happens with it is up to the caller.
 */
import { ActivityIndicator, Text, View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { ConversationRecord, PastChat } from '#/core/records/conversations';
import { formatMoment, plural } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Chip } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

interface PastChatsSheetProps {
  /** A private agent chat. */
  chat: ConversationRecord;
  onClose: () => void;
  /** Called once the sheet has closed. */
  onPick: (past: PastChat) => void;
}

/** The conversations that a private agent chat has been through. */
export function PastChatsSheet({ chat, onClose, onPick }: PastChatsSheetProps) {
  return (
    <Sheet full title="Past conversations" sub="Each one keeps its own session" onClose={onClose}>
      <PastList chatId={chat.id} onPick={onPick} />
    </Sheet>
  );
}

interface PastListProps {
  chatId: string;
  onPick: (past: PastChat) => void;
}

function PastList({ chatId, onPick }: PastListProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // This close belongs to the surrounding sheet, which is why the list is a component of its own,
  // rendered inside Sheet.
  const { close } = useSheet();
  const api = useWorkspaceValue((workspace) => workspace.api);
  // The method is handed over without its object, so chatConversations must work without relying
  // on "this". It is loaded for the given chatId.
  const { value: list, error } = useLoaded(chatId, api.chatConversations);

  // An error is shown only while there is no list; once one is there, it stays visible even if
  // error is set. With neither, the list is still loading.
  if (!list && error) return <Hint style={{ color: c.dangerText }}>{error}</Hint>;
  if (!list) return <ActivityIndicator size="small" color={c.textFaint} style={styles.loading} />;
  if (list.length === 0) return <Hint>No conversations yet.</Hint>;
  // onPick is passed to close as a callback and not called in the tap itself, which keeps the
  // order of sheet first, pick second.
  return (
    <View style={styles.list}>
      {list.map((past) => (
        <PastCard key={past.id} past={past} onPress={() => close(() => onPick(past))} />
      ))}
    </View>
  );
}

/**
 * The current conversation can be tapped like the others, so onPick has to deal with past.current.
 * Its mark changes the border and the pressed state the background, so both can show at once. An
 * empty title reads "Untitled".
 */
function PastCard({ past, onPress }: { past: PastChat; onPress: () => void }) {
  const today = useToday();
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.card, past.current && styles.current, pressed && styles.pressed]}
    >
      <View style={styles.line}>
        <Text numberOfLines={2} style={styles.title}>
          {past.title || 'Untitled'}
        </Text>
        {past.current && <Chip tone="agent">Current</Chip>}
      </View>
      <View style={styles.line}>
        <Icon name="clock" size={13} color={c.textFaint} />
        <Text style={styles.detail}>
          {formatMoment(past.startedAt, today)} · {plural(past.messageCount, 'message')}
        </Text>
      </View>
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  loading: { marginVertical: 24 },
  list: { gap: 8, paddingTop: 4 },
  card: {
    gap: 6,
    paddingVertical: 12,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: c.line,
    borderRadius: 14,
    backgroundColor: c.surfaceRaised,
  },
  current: { borderColor: c.agent },
  pressed: { backgroundColor: c.surfaceHover },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: {
    flex: 1,
    fontFamily: fonts.sans,
    fontSize: 15,
    lineHeight: 20,
    fontWeight: '600',
    color: c.textStrong,
  },
  detail: { ...type.meta, color: c.textFaint },
}));
