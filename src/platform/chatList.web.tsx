import { LegendList } from '@legendapp/list/react-native';
import type { ChatListProps } from './types';

/** A browser makes the page itself smaller for its keyboard. */
export function ChatList<Item>({ keyboardOffset: _, ...props }: ChatListProps<Item>) {
  return <LegendList {...props} />;
}
