/*
 * Draws a round checkbox for a to-do and reports presses without changing anything itself. The
 * tick follows `status` only, so it appears once the owner passes the changed to-do.
 */
import { View } from 'react-native';
import type { Todo } from '#/core/records/work';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { useTheme } from '#/ui/theme';
import { useStandsStill } from '../rows/standStill';

interface DoneToggleProps {
  todo: Todo;
  size: number;
  /**
   * Width of the border while the to-do is open. A done one has no border and is filled instead.
   */
  ring: number;
  onPress: () => void;
}

/** Ticks a to-do off. Its ring says whether it is urgent. */
export function DoneToggle({ todo: { status, priority }, size, ring, onPress }: DoneToggleProps) {
  const { c } = useTheme();
  // Touches pass through the toggle unless the hook says that the rows stand still, so a tap
  // cannot tick off a row that has just slid under the finger.
  const pointerEvents = useStandsStill() ? 'auto' : 'none';
  // Everything scales with `size`: at 20 the corner radius is 10 and the tick 12.4.
  const done = status === 'done';
  return (
    <Pressable
      role="checkbox"
      aria-checked={done}
      aria-label={done ? 'Mark as not done' : 'Mark as done'}
      hitSlop={10}
      onPress={onPress}
      style={({ pressed }) => [{ pointerEvents }, pressed && { opacity: 0.5 }]}
    >
      <View
        style={{
          width: size,
          height: size,
          alignItems: 'center',
          justifyContent: 'center',
          borderRadius: size / 2,
          borderWidth: done ? 0 : ring,
          borderColor: priority === 'high' ? c.danger : c.lineStrong,
          backgroundColor: done ? c.controlChecked : undefined,
        }}
      >
        {done && <Icon name="check" size={size * 0.62} color={c.surfaceRoom} strokeWidth={2.5} />}
      </View>
    </Pressable>
  );
}
