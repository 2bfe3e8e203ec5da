import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  type SharedValue,
  useAnimatedReaction,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { raised } from '#/platform/raised';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';

/** From the top of one row to that of the next. */
export const ROW = 56;

/** Where each row stands, by its id. */
export type Places = Readonly<Record<string, number>>;

interface DraggableRowProps {
  id: string;
  index: number;
  count: number;
  /** Shared by all rows: while one is dragged the others make room. The list is sorted only afterwards. */
  places: SharedValue<Places>;
  /** The row that is being dragged, or "". */
  dragged: SharedValue<string>;
  onGrab: (held: boolean) => void;
  onDrop: (places: Places) => void;
  onMove: (to: number) => void;
  children: ReactNode;
}

/** A row that a finger on its grip takes to another place. */
export function DraggableRow({
  id,
  index,
  count,
  places,
  dragged,
  onGrab,
  onDrop,
  onMove,
  children,
}: DraggableRowProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const top = useSharedValue(index * ROW);
  const start = useSharedValue(0);
  const lift = useDerivedValue(() => withTiming(dragged.get() === id ? 1 : 0, { duration: 120 }));

  useAnimatedReaction(
    () => places.get()[id],
    (place, before) => {
      if (place === undefined || place === before || dragged.get() === id) return;
      top.set(withTiming(place * ROW, { duration: 180 }));
    },
  );

  const drag = Gesture.Pan()
    // The drag begins before the finger has moved far enough for the sheet to scroll.
    .minDistance(2)
    .onBegin(() => scheduleOnRN(onGrab, true))
    .onStart(() => {
      dragged.set(id);
      start.set(top.get());
    })
    .onUpdate(({ translationY }) => {
      // Another finger has taken another row.
      if (dragged.get() !== id) return;
      const at = Math.min(Math.max(0, start.get() + translationY), (count - 1) * ROW);
      top.set(at);
      places.set(withPlace(places.get(), id, Math.round(at / ROW)));
    })
    .onFinalize(() => {
      if (dragged.get() === id) {
        dragged.set('');
        top.set(withTiming((places.get()[id] ?? 0) * ROW, { duration: 140 }));
        scheduleOnRN(onDrop, places.get());
      }
      scheduleOnRN(onGrab, false);
    });

  const rowStyle = useAnimatedStyle(() => ({
    ...raised(dragged.get() === id),
    transform: [{ translateY: top.get() }, { scale: 1 + lift.get() * 0.02 }],
  }));
  const shadowStyle = useAnimatedStyle(() => ({ opacity: lift.get() }));

  return (
    <Animated.View style={[styles.row, rowStyle]}>
      <Animated.View style={[styles.shadow, shadowStyle]} />
      <View style={styles.content}>
        <GestureDetector gesture={drag}>
          <View
            accessible
            aria-label="Drag to reorder"
            accessibilityActions={[
              ...(index > 0 ? [{ name: 'moveUp', label: 'Move up' }] : []),
              ...(index < count - 1 ? [{ name: 'moveDown', label: 'Move down' }] : []),
            ]}
            onAccessibilityAction={({ nativeEvent }) =>
              onMove(nativeEvent.actionName === 'moveUp' ? index - 1 : index + 1)
            }
            style={styles.grip}
          >
            <Icon name="grip-vertical" size={18} color={c.textFaint} />
          </View>
        </GestureDetector>
        {children}
      </View>
    </Animated.View>
  );
}

/** The places once one row has another: those between make room. */
export function withPlace(places: Places, id: string, to: number): Places {
  'worklet';
  const from = places[id];
  if (from === undefined || from === to) return places;
  const next: Record<string, number> = {};
  for (const key of Object.keys(places)) {
    const place = places[key] ?? 0;
    if (key === id) next[key] = to;
    else if (place > from && place <= to) next[key] = place - 1;
    else if (place < from && place >= to) next[key] = place + 1;
    else next[key] = place;
  }
  return next;
}

const useStyles = createStyles((c) => ({
  row: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    height: 48,
  },
  content: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 4 },
  shadow: {
    position: 'absolute',
    inset: 0,
    borderRadius: 14,
    backgroundColor: c.surfaceRoom,
    boxShadow: '0 4px 10px rgba(0, 0, 0, 0.18)',
  },
  grip: { width: 24, height: 48, alignItems: 'center', justifyContent: 'center' },
}));
