/*
 * Draws one saved message as a message row, with the day it was saved where the time goes and its
 * reminder, if there is one, below the text.
 */
import { Text } from 'react-native';
import type { SavedItem } from '#/core/records/inbox';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { itemText } from '#/core/workspace/messages';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { MessageRow, MessageText } from '../messages/messageRow';
import { usePlace } from '../messages/place';

interface SavedRowProps {
  item: SavedItem;
  divider: boolean;
  onPress: () => void;
  onMore: () => void;
}

export function SavedRow({
  item: { message, where, savedAt, reminder },
  divider,
  onPress,
  onMore,
}: SavedRowProps) {
  const styles = useStyles();
  // Both days are worked out from this one value, so they agree on what today is. The reminder's
  // is lowercased to fit its sentence: 'Tomorrow' would read 'Reminds you tomorrow'.
  const today = useToday();
  return (
    <MessageRow
      message={message}
      place={usePlace(message, where).text}
      time={formatDay(savedAt, today)}
      divider={divider}
      onPress={onPress}
      onLongPress={onMore}
    >
      <MessageText>{itemText(message)}</MessageText>
      {reminder && (
        <Text style={styles.reminder}>Reminds you {formatDay(reminder.remindAt, today).toLowerCase()}</Text>
      )}
    </MessageRow>
  );
}

const useStyles = createStyles((c) => ({ reminder: { ...type.small, color: c.warningText } }));
