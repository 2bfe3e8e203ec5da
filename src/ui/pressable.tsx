import { createContext, type ReactNode, type Ref, use } from 'react';
import { Pressable as NativePressable, type PressableProps, type View } from 'react-native';

export const LONG_PRESS_MS = 380;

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

/** What makes something that can be tapped answer to being held as all around it does. */
export function useHold() {
  const onHold = use(HoldContext);
  return onHold && { onLongPress: onHold, delayLongPress: LONG_PRESS_MS };
}

/** Whatever can be tapped. Held down inside a message, it answers as the message does, and isn't pressed. */
export function Pressable(props: PressableProps & { ref?: Ref<View> }) {
  return <NativePressable {...useHold()} {...props} />;
}
