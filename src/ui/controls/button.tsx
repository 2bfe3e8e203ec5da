/*
 * Draws two pressable controls, one with words and one with only an icon. Button looks up its
 * colours by variant and its measures by size, then gives the same ink to icons, label and
 * spinner. IconButton picks its colours from the theme and from the surface it stands on. Both
 * leave touches to Pressable, whose style callback restyles them while they are pressed, and share
 * the stylesheet at the end.
 */
import { Children, type ReactNode } from 'react';
import { ActivityIndicator, type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { buttonLabel } from '#/platform/control';
import { Icon, type IconName } from '../icon';
import { Pressable } from '../pressable';
import { createStyles, useTheme } from '../theme';
import { type Colours, fonts, palette, radius } from '../tokens';

export type ButtonVariant = 'primary' | 'secondary' | 'ghost' | 'agent' | 'danger';
/**
 * Leaving the size out gives the middle measures, which have no name a caller could pass: 44 high
 * with a label of 15.
 */
export type ButtonSize = 'sm' | 'lg';

type Words = string | number | false | null | undefined;

export interface ButtonProps {
  variant?: ButtonVariant;
  size?: ButtonSize;
  /** As wide as the parent, in place of the content. */
  full?: boolean;
  icon?: IconName;
  iconRight?: IconName;
  /** Only words: a phone's screen reader is told them as one text. */
  children?: Words | readonly Words[];
  onPress?: () => void;
  disabled?: boolean;
  /** Shows that the work has begun; the button waits without looking disabled. */
  busy?: boolean;
  /** For one that turns something on and off: whether it is on. */
  selected?: boolean;
  style?: StyleProp<ViewStyle>;
  /** What a screen reader says in place of the label. */
  accessibilityLabel?: string;
}

const SIZES = {
  sm: { height: 34, padding: 14, icon: 15, label: 13.5 },
  md: { height: 44, padding: 20, icon: 17, label: 15 },
  lg: { height: 52, padding: 20, icon: 17, label: 16 },
};

/**
 * A look without a line gets border width 0, one with a line gets 1. The border lies inside the
 * fixed height, so a secondary button is as tall as a primary one. There is no default case: under
 * strict type checks, a new variant won't compile until it has colours here.
 */
function buttonLook(variant: ButtonVariant, c: Colours): { background: string; ink: string; line?: string } {
  switch (variant) {
    case 'primary':
      return { background: c.actionPrimaryBg, ink: c.actionPrimaryText };
    case 'secondary':
      return { background: c.surfaceRaised, ink: c.textStrong, line: c.lineStrong };
    case 'ghost':
      return { background: 'transparent', ink: c.textBody };
    case 'agent':
      return { background: palette.signal400, ink: palette.ink950 };
    case 'danger':
      return { background: c.dangerSoft, ink: c.dangerText, line: c.dangerLine };
  }
}

/**
 * The children are joined into one string for buttonLabel. toArray drops null, undefined and
 * false, so "Save ", false and 3 become "Save 3". While busy, the spinner takes the place of the
 * left icon, or appears where there was none, and the label stays. The caller's style comes last
 * and wins.
 */
export function Button({
  variant = 'primary',
  size,
  full,
  icon,
  iconRight,
  children,
  onPress,
  disabled = false,
  busy = false,
  selected,
  style,
  accessibilityLabel,
}: ButtonProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const look = buttonLook(variant, c);
  const measures = SIZES[size ?? 'md'];
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel ?? buttonLabel(Children.toArray(children).join(''))}
      aria-busy={busy}
      aria-selected={selected}
      disabled={disabled || busy}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        {
          height: measures.height,
          paddingHorizontal: measures.padding,
          backgroundColor: look.background,
          borderColor: look.line,
          borderWidth: look.line ? 1 : 0,
        },
        full && styles.full,
        disabled && styles.dimmed,
        pressed && styles.shrunk,
        style,
      ]}
    >
      {busy ? (
        <ActivityIndicator size={measures.icon} color={look.ink} />
      ) : (
        icon && <Icon name={icon} size={measures.icon} color={look.ink} />
      )}
      {children != null && (
        <Text numberOfLines={1} style={[styles.label, { fontSize: measures.label, color: look.ink }]}>
          {children}
        </Text>
      )}
      {iconRight && <Icon name={iconRight} size={17} color={look.ink} />}
    </Pressable>
  );
}

interface IconButtonProps {
  icon: IconName;
  /** What a screen reader says. */
  label: string;
  /** For surfaces that stay dark in both looks. */
  dark?: boolean;
  badge?: ReactNode;
  onPress?: () => void;
  size?: number;
  color?: string;
  disabled?: boolean;
}

/**
 * A badge of 0, null or an empty text draws nothing. A colour passed in wins over the one for dark
 * surfaces, but the tint under a press still follows dark. A hitSlop of 4 on each side widens the
 * touch area from 44 to 52.
 */
export function IconButton({
  icon,
  label,
  dark,
  badge,
  onPress,
  size = 21,
  color,
  disabled,
}: IconButtonProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [
        styles.iconButton,
        disabled && styles.dimmed,
        pressed && { backgroundColor: dark ? 'rgba(255,255,255,0.08)' : c.surfaceHover },
      ]}
    >
      <Icon name={icon} size={size} color={color ?? (dark ? c.hallwayText : c.textBody)} />
      {badge ? (
        <View style={styles.badge}>
          <Text style={styles.badgeText}>{badge}</Text>
        </View>
      ) : null}
    </Pressable>
  );
}

/**
 * The colours that follow the theme are added during render, not here. The full style must come
 * after button in the list, because it replaces flex-start with stretch. A long label shrinks
 * within maxWidth and is cut to one line.
 */
const useStyles = createStyles(() => ({
  button: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: radius.pill,
  },
  full: { alignSelf: 'stretch' },
  dimmed: { opacity: 0.35 },
  shrunk: { transform: [{ scale: 0.97 }] },
  label: { fontFamily: fonts.sans, fontWeight: '600', flexShrink: 1 },
  iconButton: { width: 44, height: 44, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  badge: {
    position: 'absolute',
    top: 8,
    right: 7,
    height: 16,
    minWidth: 16,
    paddingHorizontal: 4,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.signal400,
  },
  badgeText: { fontFamily: fonts.mono, fontSize: 9.5, fontWeight: '600', color: palette.ink950 },
}));
