import { LegendList } from '@legendapp/list/react-native';
import type { MouseEvent } from 'react';
import { View } from 'react-native';
import type { ChatListProps } from './types';

/** A browser makes the page itself smaller for its keyboard. */
export function ChatList<Item>({ keyboardOffset: _, ...props }: ChatListProps<Item>) {
  return (
    <View style={{ flex: 1 }} {...{ onMouseDown: keepFocusOnControls }}>
      <LegendList {...props} />
    </View>
  );
}

/** A text field that lost its focus would shrink and move the control away from under the tap. */
function keepFocusOnControls(event: MouseEvent<HTMLElement>) {
  const { target } = event;
  if (target instanceof Element && target.closest('button, a, [role="button"], [role="link"]')) {
    event.preventDefault();
  }
}
