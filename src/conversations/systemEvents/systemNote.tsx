/*
 * Draws the dashed note that marks an agent entering or leaving a conversation. `left` picks one
 * of two versions: a removal gets the log-out icon and a plain sentence, an arrival gets the agent
 * mark, the agent's name in bold and, if `scope` has text, a line with an eye icon below. The
 * wording also depends on `room`, as in "brought Atlas into the room" against "brought Atlas in".
 * The component keeps no state of its own; all of it follows from the props and the theme.
 */
import { Text, View } from 'react-native';
import { AgentMark } from '#/ui/glyphs';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, palette, radius, type } from '#/ui/tokens';

interface SystemNoteProps {
  /** Who brought the agent in or removed it. */
  actor: string;
  agent: string;
  /**
   * True for a removal. `scope` is then ignored, even if it is given.
   */
  left?: boolean;
  /**
   * Already formatted text. Its spaces become non-breaking ones when it is drawn, so that a time
   * such as "9:00 AM" never splits across two lines.
   */
  time: string;
  /** What the agent may read, in words. */
  scope?: string;
  /** The conversation is a room. */
  room?: boolean;
}

/** An agent was brought into a conversation or removed from it. */
export function SystemNote({ actor, agent, left = false, time, scope, room = false }: SystemNoteProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.note}>
      <View style={styles.disc}>
        {left ? (
          <Icon name="log-out" size={12} color={palette.signal400} />
        ) : (
          <AgentMark size={13} color={palette.signal400} />
        )}
      </View>
      <View style={styles.words}>
        <Text style={styles.text}>
          <Text style={styles.name}>{actor}</Text>
          {left ? (
            ` removed ${agent}${room ? ' from the room' : ''}`
          ) : (
            <>
              {' brought '}
              <Text style={styles.name}>{agent}</Text>
              {room ? ' into the room' : ' in'}
            </>
          )}
          {'  '}
          <Text style={styles.time}>{time.replaceAll(' ', '\u00a0')}</Text>
        </Text>
        {!left && scope ? (
          <View style={styles.scope}>
            <Icon name="eye" size={13} color={c.textMuted} />
            <Text style={styles.scopeText}>{scope}</Text>
          </View>
        ) : null}
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  note: {
    flexDirection: 'row',
    gap: 10,
    marginHorizontal: 16,
    marginVertical: 7,
    paddingVertical: 10,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: radius.lg,
    borderColor: c.agentLine,
    backgroundColor: c.agentWash,
  },
  disc: {
    width: 22,
    height: 22,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.ink900,
  },
  words: { flex: 1, gap: 4, paddingTop: 1 },
  text: { fontFamily: fonts.sans, fontSize: 14, lineHeight: 20, color: c.textBody },
  name: { fontWeight: '600', color: c.textStrong },
  time: { ...type.meta, color: c.textFaint },
  scope: { flexDirection: 'row', gap: 6 },
  scopeText: { ...type.small, color: c.textMuted, flex: 1 },
}));
