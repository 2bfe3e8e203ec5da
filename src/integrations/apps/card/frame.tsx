/*
 * Draws the shell that the cards about an app share: a head with the app's tile, name and sub
 * line, a chip for how the request stands, and the card's own content as children. It keeps no
 * state and decides nothing. Callers pass finished words and a tone, and the tone picks the chip's
 * colours.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { MessageAppCard } from '#/core/records/messages';
import { createStyles } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';
import { AppTile } from '../appTile';

/** How a request stands: "waiting" for somebody, "live" once it took effect, "quiet" when it came to nothing. */
export type Standing = [tone: 'waiting' | 'live' | 'quiet', words: string];

interface AppFrameProps {
  app: MessageAppCard;
  /** What the card is about. */
  sub: string;
  /**
   * Left out when the card asks for nothing; no chip is drawn then.
   */
  standing?: Standing;
  /** The member is the one to decide. */
  mine: boolean;
  children: ReactNode;
}

export function AppFrame({ app, sub, standing, mine, children }: AppFrameProps) {
  const styles = useStyles();
  return (
    <View role="group" aria-label={`${app.appName}: ${sub}`} style={[styles.frame, mine && styles.mine]}>
      <View style={styles.head}>
        <AppTile icon={app.appIcon} size={34} />
        <View style={styles.titles}>
          <Text numberOfLines={1} style={styles.title}>
            {app.appName}
          </Text>
          <Text numberOfLines={2} style={styles.sub}>
            {sub}
          </Text>
        </View>
        {standing && <Chip standing={standing} />}
      </View>
      {children}
    </View>
  );
}

/**
 * The tone doubles as a style key: "waiting" takes `waiting` for the pill and `waitingInk` for its
 * words. A new tone needs both entries in the styles.
 */
function Chip({ standing: [tone, words] }: { standing: Standing }) {
  const styles = useStyles();
  return (
    <View style={[styles.chip, styles[tone]]}>
      <Text numberOfLines={1} style={[styles.chipWords, styles[`${tone}Ink`]]}>
        {words}
      </Text>
    </View>
  );
}

/**
 * The chip's automatic left margin keeps it on the right even when it wraps below the titles, and
 * its maximum width makes long words shorten instead of running out of the card.
 */
const useStyles = createStyles((c) => ({
  frame: {
    gap: 10,
    marginTop: 6,
    padding: 12,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  mine: { borderColor: c.warningLine, backgroundColor: c.warningSoft },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  // Beside a long name, the words on the right get a line of their own.
  titles: { flex: 1, minWidth: 110, gap: 1 },
  title: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  sub: { ...type.small, color: c.textMuted },
  chip: {
    maxWidth: '100%',
    marginLeft: 'auto',
    paddingVertical: 3,
    paddingHorizontal: 9,
    borderRadius: radius.pill,
  },
  chipWords: { ...type.small, fontWeight: '600' },
  waiting: { backgroundColor: c.warningSoft },
  waitingInk: { color: c.warningText },
  live: { backgroundColor: c.successSoft },
  liveInk: { color: c.successText },
  quiet: { backgroundColor: c.surfaceSunken },
  quietInk: { color: c.textMuted },
}));
