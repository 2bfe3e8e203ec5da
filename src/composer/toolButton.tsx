/*
 * Draws a round button with a single icon, in two sizes, for the composer's tools.
 */
import { Icon, type IconName } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';

interface ToolButtonProps {
  icon: IconName;
  /** What a screen reader says. */
  label: string;
  /** Absent while there is nothing to be done. */
  onPress?: () => void;
  small?: boolean;
}

/**
 * Leaving out `onPress` both disables and dims the button, so callers need no separate flag.
 * `hitSlop` adds 4 on every side, which brings the small button of 36 to a touch area of 44.
 */
export function ToolButton({ icon, label, onPress, small }: ToolButtonProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={!onPress}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        small && styles.small,
        !onPress && styles.dimmed,
        pressed && styles.pressed,
      ]}
    >
      <Icon name={icon} size={small ? 19 : 21} color={c.textMuted} />
    </Pressable>
  );
}

/**
 * Each radius is half the side, which makes a circle; change both together.
 */
const useStyles = createStyles((c) => ({
  button: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  small: { width: 36, height: 36, borderRadius: 18 },
  dimmed: { opacity: 0.35 },
  pressed: { backgroundColor: c.surfaceHover },
}));
