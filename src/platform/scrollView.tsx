import type { RefAttributes } from 'react';
import { ScrollView as PlainScrollView, type ScrollViewProps } from 'react-native';
import { useScrollEnd } from './scrollEnd';

export type ScrollView = PlainScrollView;

/** A page or a row that scrolls, and ends where its content does. */
export function ScrollView(props: ScrollViewProps & RefAttributes<ScrollView>) {
  return <PlainScrollView {...props} {...useScrollEnd(props)} />;
}
