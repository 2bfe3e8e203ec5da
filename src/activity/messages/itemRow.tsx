/*
 * Lays out one inbox message as a row: author and place, the reason it is there, the thread it
 * belongs to, and its text. The row itself comes from MessageRow; this code works out what goes
 * into it and adds the marks for unread and saved. A press and a long press are handed to the
 * caller.
 */
import { Text, View } from 'react-native';
import type { InboxItem } from '#/core/records/inbox';
import { formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { itemText } from '#/core/workspace/messages';
import { Dot } from '#/ui/controls/marks';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { reasonLine } from '../inboxRules';
import { MessageRow, MessageText } from './messageRow';
import { usePlace } from './place';

interface ItemRowProps {
  item: InboxItem;
  divider: boolean;
  onPress: () => void;
  onMore: () => void;
}

/** A message of the inbox, with what it has to do with the person. */
export function ItemRow({ item, divider, onPress, onMore }: ItemRowProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const today = useToday();
  const { message, reasons, unread, saved, threadRoot } = item;
  const place = usePlace(message, item.where, true);
  // An author who is no longer found counts as no agent, so a direct message then reads "sent you
  // a message", not "wrote to you".
  const byAgent = useWorkspaceValue(({ member }) => member(message.authorMemberId)?.kind === 'agent');
  // Looks at the first reason only, as reasonLine does: ['mention', 'dm'] gets the warning color
  // and the "waiting" dot, ['dm', 'mention'] doesn't.
  const isMention = reasons[0] === 'mention';
  return (
    <MessageRow
      message={message}
      place={place.locked ? `🔒 ${place.text}` : place.text}
      time={formatTime(message.createdAt, today)}
      unread={unread}
      trail={
        (unread || saved) && (
          <View style={styles.trail}>
            {unread && <Dot status={isMention ? 'waiting' : 'agent'} label="Unread" />}
            {saved && <Icon name="bookmark-check" size={15} color={c.textFaint} />}
          </View>
        )
      }
      divider={divider}
      onPress={onPress}
      onLongPress={onMore}
    >
      <Text numberOfLines={1} style={[styles.reason, isMention && styles.mention]}>
        {reasonLine(item, byAgent)}
      </Text>
      {message.parentId && threadRoot && (
        <Text numberOfLines={1} style={styles.root}>
          In a thread: {itemText(threadRoot)}
        </Text>
      )}
      <MessageText unread={unread}>{itemText(message)}</MessageText>
    </MessageRow>
  );
}

/**
 * The fixed trail width equals the bookmark's size, so the dot is centered above it and the column
 * is as wide with either mark.
 */
const useStyles = createStyles((c) => ({
  trail: { width: 15, alignItems: 'center', gap: 8 },
  reason: { ...type.small, color: c.textFaint },
  mention: { color: c.warningText },
  root: { ...type.small, color: c.textFaint },
}));
