/*
 * Draws a strip for a connection that isn't online, and nothing otherwise. The state picks the
 * background, the icon and the words, while the icon and the text share one ink colour. The whole
 * strip is the button, so a tap calls `onRetry` while reconnecting as well as when offline.
 */
import { Text } from 'react-native';
import type { ConnectionState } from '#/core/workspace/context';
import { Icon } from './icon';
import { Pressable } from './pressable';
import { createStyles, useTheme } from './theme';
import { type } from './tokens';

interface ConnectionBannerProps {
  state: ConnectionState;
  onRetry: () => void;
}

/** Tells under a screen's head that the live connection is gone. A tap tries again at once. */
export function ConnectionBanner({ state, onRetry }: ConnectionBannerProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // This return must stay below the hooks: React needs the same hooks to run in each render, and
  // the state changes while the banner is mounted.
  if (state === 'online') return null;

  // Anything that is neither online nor offline is shown as reconnecting.
  const offline = state === 'offline';
  const ink = offline ? c.dangerText : c.warningText;
  return (
    <Pressable
      role="button"
      onPress={onRetry}
      style={[styles.banner, offline ? styles.offline : styles.connecting]}
    >
      <Icon name={offline ? 'wifi-off' : 'refresh-cw'} size={16} color={ink} />
      <Text style={[styles.text, { color: ink }]}>
        <Text style={styles.strong}>{offline ? "You're offline." : 'Reconnecting…'}</Text>
        {offline ? ' Sending is paused. Tap to retry.' : ' You can keep reading.'}
      </Text>
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 10,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
  },
  offline: { backgroundColor: c.dangerSoft, borderBottomColor: c.dangerLine },
  connecting: { backgroundColor: c.warningSoft, borderBottomColor: c.warningLine },
  text: { ...type.small, flex: 1 },
  strong: { fontWeight: '600' },
}));
