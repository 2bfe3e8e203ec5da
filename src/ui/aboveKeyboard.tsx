import type { ViewProps } from 'react-native';
import { useReanimatedKeyboardAnimation } from 'react-native-keyboard-controller';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';

interface AboveKeyboardProps extends ViewProps {
  /** How much lower than the keyboard's edge it may end: what keeps it clear of the phone's buttons isn't needed there. */
  overlap: number;
}

/**
 * Stands at the foot of a screen, and rises with the keyboard. One that floats, or belongs to real keys, is open and
 * takes no room: then this stays where it is, and doesn't sink behind the phone's buttons.
 */
export function AboveKeyboard({ overlap, style, ...props }: AboveKeyboardProps) {
  const { height, progress } = useReanimatedKeyboardAnimation();
  const raised = useAnimatedStyle(() => ({
    transform: [{ translateY: Math.min(0, height.get() + overlap * progress.get()) }],
  }));
  return <Animated.View style={[style, raised]} {...props} />;
}
