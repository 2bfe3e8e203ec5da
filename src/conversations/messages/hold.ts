import { createContext, use } from 'react';

export const LONG_PRESS_MS = 380;

/** What a long press on a message does. */
export const MessageHold = createContext<(() => void) | undefined>(undefined);

/** For what can be tapped inside a message: held down, it answers as the message around it does. */
export function useMessageHold() {
  return { onLongPress: use(MessageHold), delayLongPress: LONG_PRESS_MS };
}
