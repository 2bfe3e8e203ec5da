import { createContext, type ReactNode, type Ref, use, useEffect, useRef } from 'react';
import {
  type GestureResponderEvent,
  type GestureResponderHandlers,
  Pressable as NativePressable,
  type PressableProps,
  Text,
  type TextProps,
  type View,
} from 'react-native';
import { buttonState, offersHold, pressesWithEnter } from '#/platform/control';
import { leavesTouches } from '#/platform/insideHeld';
import { useAfterTyping } from './afterTyping';
import { LockedContext } from './locked';

export const LONG_PRESS_MS = 380;

const MORE = 'More actions';

const HoldContext = createContext<(() => void) | undefined>(undefined);

interface HoldingProps {
  /** Undefined where holding does nothing, as in a sheet that was opened from a message. */
  onHold: (() => void) | undefined;
  children: ReactNode;
}

/** Says what holding anything inside does, unless that has a use of its own for it. */
export function Holding({ onHold, children }: HoldingProps) {
  return <HoldContext value={onHold}>{children}</HoldContext>;
}

interface Props extends Omit<PressableProps, 'onLongPress'> {
  ref?: Ref<View>;
  onLongPress?: () => void;
  /** What holding it does, for people who can't hold it; null where that is nothing for them. */
  holdLabel?: string | null;
}

/**
 * Whatever can be tapped. Held down inside a message, it answers as the message does, and isn't pressed. What holding
 * does is also offered to screen readers and keyboards.
 */
export function Pressable({
  style,
  onPress,
  onLongPress,
  holdLabel = MORE,
  'aria-selected': on,
  ...props
}: Props) {
  const onHold = use(HoldContext);
  const { role, disabled, accessible } = props;
  const locked = use(LockedContext);
  const press = useAfterTyping(disabled || locked ? undefined : onPress);
  const state = role === 'button' && on != null ? buttonState(on) : { 'aria-selected': on };
  const offered = disabled ? onHold : (onLongPress ?? onHold);
  const offer = offered && holdLabel && accessible !== false ? offersHold(offered, holdLabel) : undefined;
  const look: PressableProps['style'] =
    onHold && disabled && leavesTouches
      ? (pressed) => [typeof style === 'function' ? style(pressed) : style, leavesTouches]
      : style;
  return (
    <NativePressable
      delayLongPress={LONG_PRESS_MS}
      {...offer}
      {...state}
      {...props}
      onPress={press}
      onLongPress={onLongPress ?? onHold}
      style={look}
    />
  );
}

/** For the words of a message: they offer what holding the message does, which is no stop of its own. */
export function useOfferedHold() {
  const onHold = use(HoldContext);
  return onHold && offersHold(onHold, MORE);
}

/** Words that can be tapped, also in the middle of others. They answer to being held as `Pressable` does. */
export function PressableText({ onPress, ...props }: TextProps) {
  const onHold = use(HoldContext);
  const hold = useTextHold();
  if (!onPress) return <Text {...props} />;
  return <Text {...pressesWithEnter} {...(onHold ? hold(onHold, onPress) : { onPress })} {...props} />;
}

/** How far a finger may stray and still hold. */
const STRAY = 10;

/** The click that ends a hold follows soon. A later one comes from a keyboard or a screen reader. */
const CLICK_MS = 400;

/** A browser's texts know no long press, and click at its end. */
function useTextHold() {
  const touch = useRef<{ x: number; y: number; timer?: ReturnType<typeof setTimeout>; held?: boolean }>(null);
  const end = () => clearTimeout(touch.current?.timer);
  const release = () => {
    end();
    const ended = touch.current;
    setTimeout(() => {
      if (ended) ended.held = false;
    }, CLICK_MS);
  };
  useEffect(() => () => clearTimeout(touch.current?.timer), []);
  return (
    onHold: () => void,
    onPress: (event: GestureResponderEvent) => void,
  ): TextProps & GestureResponderHandlers => ({
    onStartShouldSetResponder: () => true,
    onResponderGrant({ nativeEvent: { pageX: x, pageY: y } }) {
      end();
      const began: NonNullable<typeof touch.current> = { x, y };
      began.timer = setTimeout(() => {
        began.held = true;
        onHold();
      }, LONG_PRESS_MS);
      touch.current = began;
    },
    onResponderMove({ nativeEvent: { pageX, pageY } }) {
      const { x = pageX, y = pageY } = touch.current ?? {};
      if (Math.hypot(pageX - x, pageY - y) > STRAY) end();
    },
    onResponderRelease: release,
    onResponderTerminate: release,
    onPress(event) {
      if (!touch.current?.held) onPress(event);
    },
  });
}
