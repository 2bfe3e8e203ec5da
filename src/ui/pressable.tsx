import { createContext, type ReactNode, type Ref, use, useEffect, useRef } from 'react';
import {
  type GestureResponderEvent,
  type GestureResponderHandlers,
  Pressable as NativePressable,
  type NativeTouchEvent,
  type PressableProps,
  Text,
  type TextProps,
  type View,
} from 'react-native';
import { buttonState, offersHold, pressesWithEnter } from '#/platform/control';
import { leavesTouches } from '#/platform/insideHeld';
import { lastAnswer, ON_ITS_WAY_MS, UNSEEING_MS } from '#/platform/onItsWay';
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

/** Says what holding down anything inside does, except for what does something else when held. */
export function Holding({ onHold, children }: HoldingProps) {
  return <HoldContext value={onHold}>{children}</HoldContext>;
}

/** How near to the last tap another one is at the same place, in points. */
const SAME_PLACE = 24;

interface Tap {
  control: unknown;
  x: number;
  y: number;
  made: number;
  heard: number;
  /** When its place was last touched by a finger that has tapped on and on since. */
  touched: number;
}

/** The last tap that counted. */
let last: Tap | undefined;

/**
 * Leaves out a tap that was meant for something else: it comes straight after another one at the same place,
 * and finds a control that has only just come there. Only fingers are judged. A browser says what pressed,
 * and on a phone a press by a key or a screen reader has no place.
 */
function meant(press: (event: GestureResponderEvent) => void, onAndOn = false) {
  return (event: GestureResponderEvent) => {
    if (isMeant(event, onAndOn)) press(event);
  };
}

function isMeant(event: GestureResponderEvent | undefined, onAndOn: boolean): boolean {
  if (!event?.nativeEvent) return true;
  const touch: Partial<NativeTouchEvent> & { pointerType?: string } = event.nativeEvent;
  const { pageX: x, pageY: y, timestamp: made = event.timeStamp, pointerType = 'touch' } = touch;
  if (x == null || y == null || pointerType !== 'touch') return true;

  const control = event.currentTarget;
  const heard = Date.now();
  // A busy phone hands taps over late: either of the two may have waited.
  const follows = (tap: Pick<Tap, 'made' | 'heard'>) => isSoon(made - tap.made) || isSoon(heard - tap.heard);
  const answer = lastAnswer();
  if (follows(answer)) {
    // A question's button is no `Pressable`, and a phone doesn't tell where it was. It may well have been here.
    // Whoever has tapped on and on since the answer hasn't looked yet. Whoever paused first has.
    const touched = Math.max(answer.made, last?.touched ?? 0);
    last = { control: null, x, y, ...answer, touched: isSoon(made - touched, UNSEEING_MS) ? made : touched };
  }
  if (last && last.control !== control && isNear(last, x, y)) {
    if (follows(last)) return false;
    if (!onAndOn && isSoon(made - last.touched, UNSEEING_MS)) return false;
  }
  last = { control, x, y, made, heard, touched: made };
  return true;
}

/**
 * For the frame around the whole app, which hears of every touch. Those that find nothing to press, as while a
 * button is busy, belong to the tap before as well.
 */
export function noteTouch({ nativeEvent, timeStamp }: GestureResponderEvent): void {
  const { changedTouches, timestamp: made = timeStamp } = nativeEvent;
  const touch = changedTouches[0];
  if (!last || !touch || !isNear(last, touch.pageX, touch.pageY)) return;
  if (isSoon(made - last.touched, UNSEEING_MS)) last.touched = made;
}

const isNear = (tap: Tap, x: number, y: number) => Math.hypot(x - tap.x, y - tap.y) < SAME_PLACE;

/** Without regard to the sign: after a clock was set back, taps still count. */
const isSoon = (passed: number, within = ON_ITS_WAY_MS) => Math.abs(passed) < within;

interface Props extends Omit<PressableProps, 'onLongPress'> {
  ref?: Ref<View>;
  onLongPress?: () => void;
  /** Names what holding it does for people who can't hold it; null if that is of no use to them. */
  holdLabel?: string | null;
  /** For what people tap on and on without looking, and mean it: "Back" through several screens. */
  onAndOn?: boolean;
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
  onAndOn,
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
      onPress={press && meant(press, onAndOn)}
      onLongPress={onLongPress ?? onHold}
      style={look}
    />
  );
}

/**
 * For the words of a message: a screen reader stops at the words and not at the message, so they offer what
 * holding it does.
 */
export function useOfferedHold() {
  const onHold = use(HoldContext);
  return onHold && offersHold(onHold, MORE);
}

/** Words that can be tapped, also in the middle of others. They answer to being held as `Pressable` does. */
export function PressableText({ onPress, ...props }: TextProps) {
  const onHold = use(HoldContext);
  const hold = useTextHold();
  if (!onPress) return <Text {...props} />;
  const press = meant(onPress);
  return <Text {...pressesWithEnter} {...(onHold ? hold(onHold, press) : { onPress: press })} {...props} />;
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
