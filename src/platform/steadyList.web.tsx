import { LegendList, type LegendListRef } from '@legendapp/list/react-native';
import { useIsFocused } from 'expo-router';
import { type ComponentProps, memo, useImperativeHandle, useLayoutEffect, useRef } from 'react';

type ListProps<Item> = ComponentProps<typeof LegendList<Item>>;

/**
 * A browser gives no height to a screen that another one covers. A list there would lose its place if it drew
 * what is new, so it waits until its screen shows again.
 */
export function SteadyList<Item>({ ref, ...props }: ListProps<Item>) {
  const list = useRef<LegendListRef>(null);
  useImperativeHandle(ref, () => list.current as LegendListRef, []);
  const shown = useIsFocused();

  // The press that opens another screen may change a row here too. The list measures that row, and moves.
  useLayoutEffect(() => {
    if (shown) return;
    const offset = list.current?.getState().scroll ?? 0;
    return () => {
      if (list.current?.getState().scroll === offset) return;
      // With the next frame the rows have their heights again.
      requestAnimationFrame(() => void list.current?.scrollToOffset({ offset, animated: false }));
    };
  }, [shown]);

  return <List {...(props as ListProps<unknown>)} ref={list} shown={shown} />;
}

const List = memo(
  ({ shown: _, ...props }: ListProps<unknown> & { shown: boolean }) => <LegendList {...props} />,
  (_, next) => !next.shown,
);
