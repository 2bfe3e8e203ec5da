/*
 * Draws the line above a message: the author's name, then marks for their status and role, the
 * time, and notes on how the message came about. It decides nothing about who the author is; that
 * arrives ready in `author`, and the other props add or hold back single marks. The parts wrap
 * onto further lines when they don't fit. EditedMark is exported so that it can stand elsewhere
 * too.
 */
import { Text, View } from 'react-native';
import { Badge } from '#/ui/controls/marks';
import { Emoji } from '#/ui/emoji/emoji';
import { AgentMark } from '#/ui/glyphs';
import { Icon } from '#/ui/icon';
import { PressableText } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';
import type { MessageProps } from './message';

/**
 * Picked from the message's own props, so a change of type there carries over to this line.
 */
type AuthorLineProps = Pick<
  MessageProps,
  | 'author'
  | 'time'
  | 'bot'
  | 'observerNote'
  | 'standIn'
  | 'command'
  | 'via'
  | 'postedFor'
  | 'edited'
  | 'body'
  | 'onPressAuthor'
>;

/** Who wrote a message, when, and in what capacity. */
export function AuthorLine({
  author,
  time,
  bot,
  observerNote,
  standIn,
  command,
  via,
  postedFor,
  edited,
  body,
  onPressAuthor,
}: AuthorLineProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={[styles.line, body?.trim() ? styles.aboveText : null]}>
      <PressableText
        numberOfLines={1}
        role={onPressAuthor && 'button'}
        onPress={onPressAuthor}
        style={styles.name}
      >
        {author.name}
      </PressableText>
      {author.statusEmoji ? <Emoji code={author.statusEmoji} size={16} style={styles.status} /> : null}
      {author.former && <Text style={styles.meta}>former member</Text>}
      {author.kind === 'agent' && !standIn && <Badge />}
      {bot && <Badge tone="outline">relay</Badge>}
      {observerNote && (
        <View style={[styles.tag, styles.noteTag]}>
          <Icon name="eye" size={11} color={c.textMuted} />
          <Text style={styles.tagText}>{observerNote.first}'s note</Text>
        </View>
      )}
      {standIn && (
        <View style={[styles.tag, styles.standInTag]}>
          <AgentMark size={11} color={c.agentInk} />
          <Text style={[styles.tagText, styles.standInText]}>Stand-in for {standIn.first}</Text>
        </View>
      )}
      <Text style={styles.meta}>{time}</Text>
      {command ? <Text style={styles.command}>/{command}</Text> : null}
      {via ? <Text style={styles.meta}>via {via}</Text> : null}
      {postedFor ? <Text style={styles.meta}>{postedFor}</Text> : null}
      {edited ? <EditedMark label={edited} /> : null}
    </View>
  );
}

/** Shows that a message was changed. `label` says when, if that is known. */
export function EditedMark({ label }: { label: string | true }) {
  // The word on screen is the same either way; `label` is for screen readers. True means that the
  // time of the change isn't known, and "Edited" is read instead. The img role lets the icon and
  // the word be read as one thing.
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View role="img" aria-label={label === true ? 'Edited' : label} style={styles.edited}>
      <Icon name="pencil" size={10} color={c.textFaint} />
      <Text style={styles.meta}>edited</Text>
    </View>
  );
}

/**
 * The name is the part with `flexShrink`, so together with its limit of one line a long name is
 * cut short instead of running past the edge.
 */
const useStyles = createStyles((c) => ({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 6, rowGap: 2 },
  // A text stands closer to the author's name than a card does.
  aboveText: { marginBottom: -4 },
  name: {
    fontFamily: fonts.sans,
    fontSize: 15,
    lineHeight: 20,
    fontWeight: '600',
    color: c.textStrong,
    flexShrink: 1,
  },
  status: { fontFamily: fonts.sans, fontSize: 14, lineHeight: 18, color: c.textBody },
  meta: { ...type.meta, color: c.textFaint },
  command: { fontFamily: fonts.mono, fontSize: 11.5, lineHeight: 15, color: c.textMuted },
  tag: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    height: 18,
    paddingHorizontal: 6,
    borderRadius: radius.xs,
  },
  noteTag: { backgroundColor: c.surfaceSunken },
  standInTag: { backgroundColor: c.agentWash },
  tagText: { fontFamily: fonts.sans, fontSize: 11.5, fontWeight: '500', color: c.textMuted },
  standInText: { color: c.agentInk },
  edited: { flexDirection: 'row', alignItems: 'center', gap: 3 },
}));
