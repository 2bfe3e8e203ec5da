import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { PanResponder } from 'react-native';
import {
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useWindowSize } from '#/platform/windowSize';
import { reducedMotionNow } from './motion';
import { useStillOpen } from './stillOpen';

// The sheet itself decides what moves: the scrim still fades when the phone asks for less motion.
const reduceMotion = ReduceMotion.Never;

/** Opens a sheet as it mounts, lets it be dragged down, and closes it once. */
export function useSheetMotion(onClose: () => void) {
  // The drag, made once, reads refs when a finger moves; the compiler takes that for a read while drawing.
  'use no memo';
  const { height } = useWindowSize();
  const offset = useSharedValue(reducedMotionNow() ? 0 : height);
  const scrim = useSharedValue(0);
  const closing = useRef(false);
  const stillOpen = useStillOpen();

  useEffect(() => {
    scrim.set(withTiming(1, { duration: 220, easing: Easing.out(Easing.ease), reduceMotion }));
    offset.set(withTiming(0, { duration: 340, easing: Easing.bezier(0.2, 0.9, 0.25, 1), reduceMotion }));
  }, [offset, scrim]);

  const close = (then?: () => void) => {
    if (closing.current) return;
    closing.current = true;
    const finish = () => {
      // The sheet may have gone with its workspace, and what follows would open in the next one.
      const goesOn = stillOpen();
      onClose();
      if (goesOn) then?.();
    };
    const finished = () => {
      'worklet';
      scheduleOnRN(finish);
    };
    // The slide takes longer than the fade, so whichever of them runs last ends the sheet.
    const still = reducedMotionNow();
    scrim.set(withTiming(0, { duration: 180, reduceMotion }, still ? finished : undefined));
    if (still) return;
    offset.set(withTiming(height, { duration: 220, easing: Easing.in(Easing.ease), reduceMotion }, finished));
  };

  const latestClose = useRef(close);
  useLayoutEffect(() => {
    latestClose.current = close;
  });

  const stayOpen = () => {
    if (!closing.current) offset.set(withSpring(0, { stiffness: 342, damping: 30.5, mass: 1, reduceMotion }));
  };

  // Made once: it remembers where the finger came down.
  const [drag] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponder: (_, { dx, dy }) => !closing.current && dy > 6 && dy > Math.abs(dx),
      onPanResponderMove: (_, { dy }) => {
        if (!closing.current) offset.set(Math.max(0, dy));
      },
      onPanResponderRelease: (_, { dy, vy }) => {
        if (dy > 110 || vy > 0.9) latestClose.current();
        else stayOpen();
      },
      onPanResponderTerminate: stayOpen,
    }),
  );

  const scrimStyle = useAnimatedStyle(() => ({ opacity: scrim.get() }));
  const panelStyle = useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] }));
  return {
    close,
    isClosing: () => closing.current,
    dragHandlers: drag.panHandlers,
    scrimStyle,
    panelStyle,
  };
}
