import type { ViewProps } from 'react-native';
import { useReanimatedKeyboardAnimation } from 'react-native-keyboard-controller';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';

interface AboveKeyboardProps extends ViewProps {
  /** How far it may reach below the keyboard's edge: it needs no space for the phone's buttons there. */
  overlap: number;
}

/**
 * Stands at the foot of a screen, and rises with the keyboard. A keyboard that floats, or belongs to real
 * keys, is open but takes no room: then this stays where it is, and doesn't sink behind the phone's buttons.
 */
export function AboveKeyboard({ overlap, style, ...props }: AboveKeyboardProps) {
  const { height, progress } = useReanimatedKeyboardAnimation();
  const raised = useAnimatedStyle(() => ({
    transform: [{ translateY: Math.min(0, height.get() + overlap * progress.get()) }],
  }));
  return <Animated.View style={[style, raised]} {...props} />;
}
