import { LegendList } from '@legendapp/list/react-native';
import { useIsFocused } from 'expo-router';
import { type ComponentProps, memo } from 'react';

type ListProps<Item> = ComponentProps<typeof LegendList<Item>>;

/**
 * A browser takes the screens below the shown one off the page, where nothing has a height: over news a list
 * there would lose its place. So it takes them in once its screen shows again.
 */
export function SteadyList<Item>(props: ListProps<Item>) {
  const shown = useIsFocused();
  return <List {...(props as ListProps<unknown>)} shown={shown} />;
}

const List = memo(
  ({ shown: _, ...props }: ListProps<unknown> & { shown: boolean }) => <LegendList {...props} />,
  (_, next) => !next.shown,
);
