import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Picture } from '#/platform/image';
import type { ViewedFile } from '../viewerHandoff';

interface ZoomableImageProps {
  file: ViewedFile;
  /** The file has got a new address, and is tried once more. */
  renewed: boolean;
  onBroken: () => void;
  /** Whether the fingers move the picture, so that the pages have to stay. */
  onHold: (holds: boolean) => void;
}

export function ZoomableImage({ file, renewed, onBroken, onHold }: ZoomableImageProps) {
  const [zoomed, setZoomed] = useState(false);
  const scale = useSharedValue(1);
  const x = useSharedValue(0);
  const y = useSharedValue(0);
  /** Where the next gesture begins. */
  const saved = useSharedValue({ scale: 1, x: 0, y: 0 });

  const settle = (near: boolean) => {
    setZoomed(near);
    onHold(near);
  };
  const reset = () => {
    'worklet';
    scale.set(withTiming(1));
    x.set(withTiming(0));
    y.set(withTiming(0));
    saved.set({ scale: 1, x: 0, y: 0 });
  };

  const pinch = Gesture.Pinch()
    // We hold the pages before the fingers part: they would take the pinch for a swipe.
    .onTouchesDown(({ numberOfTouches }) => {
      if (numberOfTouches > 1) scheduleOnRN(onHold, true);
    })
    .onUpdate((event) => scale.set(Math.min(Math.max(0.8, saved.get().scale * event.scale), 5)))
    .onEnd(() => {
      if (scale.get() <= 1) reset();
      else saved.set({ ...saved.get(), scale: scale.get() });
    })
    .onFinalize(() => scheduleOnRN(settle, saved.get().scale > 1));

  const drag = Gesture.Pan()
    .enabled(zoomed)
    .onUpdate(({ translationX, translationY }) => {
      // After a pinch that made the picture small again, the last finger to leave drags nothing.
      if (saved.get().scale <= 1) return;
      x.set(saved.get().x + translationX);
      y.set(saved.get().y + translationY);
    })
    .onEnd(() => {
      if (saved.get().scale > 1) saved.set({ ...saved.get(), x: x.get(), y: y.get() });
    });

  const doubleTap = Gesture.Tap()
    .numberOfTaps(2)
    // A finger that moves on is no tap: the drag needn't wait for a second tap.
    .maxDistance(12)
    .onEnd(() => {
      if (saved.get().scale > 1) reset();
      else {
        scale.set(withTiming(2.5));
        saved.set({ ...saved.get(), scale: 2.5 });
      }
      scheduleOnRN(settle, saved.get().scale > 1);
    });

  const style = useAnimatedStyle(() => ({
    transform: [{ translateX: x.get() }, { translateY: y.get() }, { scale: scale.get() }],
  }));
  return (
    <GestureDetector
      gesture={Gesture.Exclusive(doubleTap, Gesture.Simultaneous(pinch, drag))}
      // A browser would leave no swipe to the pages.
      touchAction={zoomed ? 'none' : 'pan-x'}
    >
      <View style={styles.page}>
        <Animated.View style={[styles.fill, styles.untouched, style]}>
          <Picture
            key={String(renewed)}
            uri={file.url}
            fit="contain"
            accessibilityLabel={file.name}
            onError={onBroken}
            style={styles.fill}
          />
          {zoomed && <Picture uri={file.url} fit="contain" style={styles.near} />}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden' },
  fill: { flex: 1 },
  // A picture is loaded with as many dots as its frame has. Loaded whole, a large photo would end the app.
  near: {
    position: 'absolute',
    top: '-50%',
    left: '-50%',
    width: '200%',
    height: '200%',
    transform: [{ scale: 0.5 }],
  },
  // A browser would drag the picture away as a file.
  untouched: { pointerEvents: 'none' },
});
