import type { ReactNode } from 'react';
import { Text, type TextStyle, View } from 'react-native';
import type { ReferenceToken, RoomMentionToken } from '#/core/text/markdown';
import { mentionKind, mentionLabel } from '#/core/text/mentions';
import { Picture } from '#/platform/image';
import { AgentMark } from '#/ui/glyphs';
import { PressableText } from '#/ui/pressable';
import type { Pen } from './pen';

/** No line breaks at these spaces: else the edge of a chip or of code would stay behind on the line above. */
export const SPACE = '\u00a0';
const THIN_SPACE = '\u202f';
/** Keeps a mark on the line of its name. */
const JOINER = '\u2060';

const MEMBER_ADDRESS = /^member:([a-z0-9][\w-]{0,31})$/i;

/**
 * The handle of the person in a "member:" link. Null for any other link; "" if the link names an agent or
 * nobody: then only its words are drawn.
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
      return drawMention(token.handle, pen);
    case 'roomMention':
      return <RoomChip room={token.room} pen={pen} />;
    case 'roomAll':
      return <EveryoneChip word={token.word || 'room'} pen={pen} />;
    case 'customEmoji':
      return <CustomEmoji name={token.name} pen={pen} />;
  }
}

// Plain functions draw mentions of members: a component would keep the name that it read first.

function drawMention(handle: string, pen: Pen): ReactNode {
  const { styles, colours } = pen;
  const kind = mentionKind(handle);
  if (kind === 'agent') {
    const mark = <AgentMark size={13} color={colours.mentionAgentText} style={styles.agentMark} />;
    return memberChip(handle, pen, styles.agent, `${JOINER}@${handle}${THIN_SPACE}`, mark);
  }
  const look = kind === 'me' ? styles.me : styles.person;
  return memberChip(handle, pen, look, `${THIN_SPACE}@${mentionLabel(handle)}${THIN_SPACE}`);
}

/** Drawn in place of a link to a person, with the person's present name instead of the link's words. */
export function drawPerson(handle: string, pen: Pen): ReactNode {
  return memberChip(handle, pen, pen.styles.person, `${SPACE}${mentionLabel(handle)}${SPACE}`);
}

function memberChip(handle: string, pen: Pen, look: TextStyle, label: string, mark?: ReactNode): ReactNode {
  const { onMention } = pen.handlers;
  const onPress = onMention && (() => onMention(handle));
  return (
    <PressableText role={onPress && 'link'} onPress={onPress} style={[pen.styles.chip, look]}>
      {mark}
      {label}
    </PressableText>
  );
}

function RoomChip({ room, pen: { styles, handlers } }: { room: RoomMentionToken['room']; pen: Pen }) {
  const { onRoom } = handlers;
  return (
    <PressableText
      role="link"
      aria-label={`${room.private ? 'Private room' : 'Room'} ${room.name}`}
      onPress={onRoom && (() => onRoom(room.id))}
      style={[styles.chip, styles.room]}
    >
      <Text style={styles.roomSign}>{`${SPACE}${room.private ? '🔒' : '#'}`}</Text>
      {`${room.name}${SPACE}`}
    </PressableText>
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
