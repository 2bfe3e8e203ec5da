/*
 * Draws the round button that sends on a press and, where scheduling is possible, opens that on a
 * hold. It keeps no state: the props decide its colours, and whether it shows the glyph or a
 * spinner.
 */
import { View } from 'react-native';
import { KeepsFocus } from '#/platform/focus';
import { Spinner } from '#/ui/controls/marks';
import { Pressable } from '#/ui/pressable';
import { SendGlyph } from '#/ui/sendGlyph';
import { createStyles, useTheme } from '#/ui/theme';

interface SendButtonProps {
  /** What is in the box can be sent. */
  ready: boolean;
  /**
   * Shows the spinner but doesn't disable the button. Only `ready` does that, so it has to be
   * false for as long as a second press must not count.
   */
  busy: boolean;
  /** The message starts agents. */
  starting: boolean;
  onPress: () => void;
  /** Absent where messages can't be scheduled. */
  onLongPress?: () => void;
}

export function SendButton({ ready, busy, starting, onPress, onLongPress }: SendButtonProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // Goes with the fill of the disc. The fill stays while busy, even when `ready` is already false,
  // so the spinner keeps its contrast.
  const ink = starting ? c.agentOn : c.actionPrimaryText;
  return (
    <KeepsFocus>
      <Pressable
        role="button"
        aria-label={onLongPress ? 'Send. Hold to schedule' : 'Send'}
        aria-busy={busy}
        disabled={!ready}
        hitSlop={6}
        holdLabel="Schedule"
        delayLongPress={400}
        onPress={onPress}
        onLongPress={onLongPress}
        style={styles.button}
      >
        {({ pressed }) => (
          <View
            style={[
              styles.disc,
              (ready || busy) && (starting ? styles.agent : styles.filled),
              pressed && styles.pressed,
            ]}
          >
            {busy ? (
              <Spinner size={14} color={ink} />
            ) : (
              <SendGlyph size={18} color={ready ? ink : c.textFaint} />
            )}
          </View>
        )}
      </Pressable>
    </KeepsFocus>
  );
}

/**
 * The disc is 36 wide inside a touch area of 44, which `hitSlop` widens by 6 more on each side.
 */
const useStyles = createStyles((c) => ({
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  disc: {
    width: 36,
    height: 36,
    borderWidth: 1,
    borderRadius: 18,
    borderColor: c.line,
    alignItems: 'center',
    justifyContent: 'center',
  },
  filled: { borderColor: c.actionPrimaryBg, backgroundColor: c.actionPrimaryBg },
  agent: { borderColor: c.agent, backgroundColor: c.agent },
  pressed: { transform: [{ scale: 0.9 }] },
}));
