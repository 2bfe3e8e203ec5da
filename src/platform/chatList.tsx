import { KeyboardAwareLegendList } from '@legendapp/list/keyboard';
import { useSteadyPlace } from './steadyPlace';
import type { ChatListProps } from './types';

/** A list that opens at its end and lifts its content with the keyboard. */
export function ChatList<Item>(props: ChatListProps<Item>) {
  // A tap on a control in a row counts at once, and the keyboard stays.
  return (
    <KeyboardAwareLegendList keyboardShouldPersistTaps="handled" {...props} {...useSteadyPlace(props)} />
  );
}
