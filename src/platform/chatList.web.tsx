import type { MouseEvent } from 'react';
import { View } from 'react-native';
import { SteadyList } from './steadyList';
import type { ChatListProps } from './types';

/** A browser makes the page itself smaller for its keyboard. */
export function ChatList<Item>({ keyboardOffset: _, ...props }: ChatListProps<Item>) {
  return (
    <View style={{ flex: 1 }} {...{ onMouseDown: keepFocusOnControls }}>
      <SteadyList {...props} />
    </View>
  );
}

/** A text field that lost its focus would shrink and move what is pressed away from under the finger. */
function keepFocusOnControls(event: MouseEvent<HTMLElement>) {
  const writing = document.activeElement?.matches('input, textarea');
  const { target } = event;
  if (writing && target instanceof Element && target.closest('button, a, [tabindex]')) {
    event.preventDefault();
  }
}
