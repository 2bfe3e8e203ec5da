import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { MessageRecord } from '#/core/records/messages';
import { Avatar } from '#/ui/controls/avatar';
import { Row } from '#/ui/controls/lists';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { useAuthor } from './author';

interface MessageRowProps {
  message: MessageRecord;
  place: string;
  time: string;
  /** The lines below the name. */
  children: ReactNode;
  unread?: boolean;
  trail?: ReactNode;
  divider: boolean;
  onPress: () => void;
  onLongPress?: () => void;
}

/** A message in a list that comes from many places: who wrote it, where, and what. */
export function MessageRow({ message, place, children, unread, ...row }: MessageRowProps) {
  const styles = useStyles();
  const author = useAuthor(message);
  return (
    <Row
      {...row}
      unread={unread}
      lead={<Avatar size={40} {...author} />}
      name={
        <>
          <Text
            numberOfLines={1}
            style={[styles.name, place !== '' && styles.whole, unread && styles.strong]}
          >
            {author.name ?? 'Someone'}
          </Text>
          {place !== '' && (
            <Text numberOfLines={1} style={styles.place}>
              {place}
            </Text>
          )}
        </>
      }
      sub={<View style={styles.lines}>{children}</View>}
    />
  );
}

/** What the message says. */
export function MessageText({ children, unread }: { children: string; unread?: boolean }) {
  const styles = useStyles();
  return (
    <Text numberOfLines={2} style={[styles.text, unread && styles.unreadText]}>
      {children}
    </Text>
  );
}

const useStyles = createStyles((c) => ({
  name: {
    flexShrink: 1,
    fontFamily: fonts.sans,
    fontSize: 15.5,
    lineHeight: 20,
    fontWeight: '500',
    color: c.textStrong,
  },
  strong: { fontWeight: '700' },
  // The author matters more than the place: beside a long name, only the beginning of the place shows.
  whole: { flexShrink: 0, maxWidth: '76%' },
  place: { ...type.small, flexShrink: 1, color: c.textFaint },
  lines: { flex: 1, gap: 2 },
  text: { fontFamily: fonts.sans, fontSize: 14.5, lineHeight: 19.5, color: c.textMuted },
  unreadText: { color: c.textStrong },
}));
