import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { ReferenceToken, RoomMentionToken } from '#/core/text/markdown';
import { mentionKind, mentionLabel } from '#/core/text/mentions';
import { Picture } from '#/platform/image';
import { AgentMark } from '#/ui/glyphs';
import type { Pen } from './pen';

const THIN_SPACE = '\u2009';
/** Keeps the edge of a chip from staying behind on the line above. */
const SPACE = '\u00a0';

const MEMBER_ADDRESS = /^member:([a-z0-9][\w-]{0,31})$/i;

/**
 * The handle of the person that a link names with "member:". Null: it is a link like any other; "": it
 * names an agent or nobody, and its words stand as they are.
 */
export function memberOf(href: string): string | null {
  const handle = MEMBER_ADDRESS.exec(href)?.[1]?.toLowerCase();
  if (!handle) return null;
  const kind = mentionKind(handle);
  return kind === 'human' || kind === 'me' ? handle : '';
}

/** A person or an agent, a room, everyone, or an emoji of the workspace. */
export function drawReference(token: ReferenceToken, pen: Pen): ReactNode {
  switch (token.type) {
    case 'mention':
      return <MentionChip handle={token.handle} pen={pen} />;
    case 'roomMention':
      return <RoomChip room={token.room} pen={pen} />;
    case 'roomAll':
      return <EveryoneChip word={token.word || 'room'} pen={pen} />;
    case 'customEmoji':
      return <CustomEmoji name={token.name} pen={pen} />;
  }
}

interface PersonProps {
  handle: string;
  pen: Pen;
}

function MentionChip({ handle, pen: { styles, colours, handlers } }: PersonProps) {
  const kind = mentionKind(handle);
  const { onMention } = handlers;
  const onPress = onMention && (() => onMention(handle));
  if (kind === 'agent') {
    return (
      <Text role={onPress && 'link'} onPress={onPress} style={[styles.chip, styles.agent]}>
        <AgentMark size={13} color={colours.mentionAgentText} style={styles.agentMark} />
        {`@${handle}${THIN_SPACE}`}
      </Text>
    );
  }
  return (
    <Text
      role={onPress && 'link'}
      onPress={onPress}
      style={[styles.chip, kind === 'me' ? styles.me : styles.person]}
    >
      {`${THIN_SPACE}@${mentionLabel(handle)}${THIN_SPACE}`}
    </Text>
  );
}

/** Stands for a link to a person, who goes by their name of today. */
export function PersonChip({ handle, pen: { styles, handlers } }: PersonProps) {
  const { onMention } = handlers;
  const onPress = onMention && (() => onMention(handle));
  return (
    <Text role={onPress && 'link'} onPress={onPress} style={[styles.chip, styles.person]}>
      {`${SPACE}${mentionLabel(handle)}${SPACE}`}
    </Text>
  );
}

function RoomChip({ room, pen: { styles, handlers } }: { room: RoomMentionToken['room']; pen: Pen }) {
  const { onRoom } = handlers;
  return (
    <Text
      role="link"
      aria-label={`${room.private ? 'Private room' : 'Room'} ${room.name}`}
      onPress={onRoom && (() => onRoom(room.id))}
      style={[styles.chip, styles.room]}
    >
      <Text style={styles.roomSign}>{`${SPACE}${room.private ? '🔒' : '#'}`}</Text>
      {`${room.name}${SPACE}`}
    </Text>
  );
}

function EveryoneChip({ word, pen: { styles } }: { word: string; pen: Pen }) {
  return (
    <Text aria-label={`@${word}: notifies everyone in this room`} style={[styles.chip, styles.everyone]}>
      {`${SPACE}@${word}${SPACE}`}
    </Text>
  );
}

function CustomEmoji({ name, pen: { styles, handlers } }: { name: string; pen: Pen }) {
  const code = `:${name}:`;
  const uri = handlers.emojiUrl?.(name);
  if (!uri) return code;
  return (
    <View role="img" aria-label={code} style={styles.emoji}>
      <Picture uri={uri} fit="contain" style={styles.emojiPicture} />
    </View>
  );
}
