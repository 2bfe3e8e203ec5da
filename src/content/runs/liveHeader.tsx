/*
 * Draws the top of a live run's card from words that liveWords has already chosen: an icon or the
 * working avatar, the headline, the elapsed time and what belongs to the phase. The whole header
 * is one button that folds the card, and without onToggle it shows no arrow and no pressed state.
 * Screen readers get two separate texts: the label, with headline and time, and a hidden live
 * region that holds just the calmer announcement.
 */
import { Text, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Avatar } from '#/ui/controls/avatar';
import { Strong } from '#/ui/controls/text';
import { Icon, type IconName } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import type { LiveWords, Standing } from './liveWords';
import { Disc, fadeIn } from './pieces';
import { DetailLine, Trail, WritingBubble } from './workLines';

/**
 * "working" is left out because the avatar stands in the icon's place then.
 */
const ICONS: Record<Exclude<Standing, 'working'>, IconName> = {
  queued: 'list-ordered',
  offline: 'plug-zap',
  permission: 'hand',
  attention: 'hand',
};

interface LiveHeaderProps {
  agentName: string;
  standing: Standing;
  words: LiveWords;
  elapsed: string | null;
  expanded: boolean;
  /** Absent when there is nothing to unfold. */
  onToggle?: () => void;
}

export function LiveHeader({ agentName, standing, words, elapsed, expanded, onToggle }: LiveHeaderProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { headline, detail, announce, phase, trail } = words;
  // Undefined exactly while the agent works, so it also serves as the test for waiting below. It
  // is the key of the animated row too: a new icon mounts the row again and replays the fade,
  // while a change between "permission" and "attention" doesn't, as both use the hand.
  const icon = standing === 'working' ? undefined : ICONS[standing];
  // Covers "permission" and "attention" through their shared icon. Giving one of them another icon
  // would also take the warning look from its detail line.
  const asking = icon === 'hand';
  // A waiting run has a detail every time, which gives "needs your OK. A step it wants to take". A
  // working run's detail may be null, so it is left out of the label.
  const spoken = icon ? `${headline}. ${detail}` : headline;
  return (
    <Pressable
      role="button"
      aria-label={`${agentName} ${spoken}${elapsed ? `, ${elapsed}` : ''}`}
      aria-expanded={onToggle && expanded}
      onPress={onToggle}
      style={({ pressed }) => onToggle && pressed && styles.pressed}
    >
      {/* Screen readers speak only these words by themselves: the whole card would be read every second. */}
      <View aria-live="polite" style={styles.heard}>
        <Text style={styles.unseen}>{`${agentName} ${announce}`}</Text>
      </View>
      <Animated.View key={icon ?? 'working'} entering={fadeIn} style={styles.header}>
        {icon ? (
          <Disc icon={icon} tone={standing === 'queued' ? 'plain' : 'warning'} />
        ) : (
          <Avatar kind="agent" name={agentName} size={30} working />
        )}
        <View style={styles.words}>
          <View style={styles.top}>
            <Text numberOfLines={icon ? 2 : 1} style={styles.headline}>
              <Strong>{agentName}</Strong> {headline}
            </Text>
            {elapsed && <Text style={styles.elapsed}>{elapsed}</Text>}
            {onToggle && (
              <Icon
                name={expanded ? 'chevron-up' : 'chevron-down'}
                size={16}
                color={c.textFaint}
                style={styles.arrow}
              />
            )}
          </View>
          {detail && <DetailLine text={detail} icon={icon} warns={asking} />}
          {phase === 'working' && <Trail lines={trail} />}
          {phase === 'writing' && <WritingBubble />}
        </View>
      </Animated.View>
    </Pressable>
  );
}

/**
 * The minHeight of 30 in words equals the avatar's size, so a headline without further lines is
 * centred beside it.
 */
const useStyles = createStyles((c) => ({
  pressed: { opacity: 0.7 },
  heard: { position: 'absolute', width: 1, height: 1, overflow: 'hidden' },
  // Transparent by colour: with an opacity of 0, the text would be hidden from screen readers too.
  unseen: { color: 'transparent' },
  header: { flexDirection: 'row', alignItems: 'flex-start', gap: 10, padding: 12 },
  words: { flex: 1, gap: 4, minHeight: 30, justifyContent: 'center' },
  top: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  headline: { ...type.body, lineHeight: 19, flex: 1, color: c.textBody },
  // In the first of the headline's lines.
  arrow: { alignSelf: 'flex-start', marginTop: 1.5 },
  elapsed: { ...type.meta, fontVariant: ['tabular-nums'], color: c.textFaint },
}));
