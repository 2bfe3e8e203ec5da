import type { LegendListRef } from '@legendapp/list/react-native';
import { useRef, useState } from 'react';
import { useOnChange } from '#/core/onChange';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Refresh } from '#/platform/refresh';
import type { LongListProps } from '#/platform/types';
import { useTabBarClearance } from '#/ui/tabBar';
import { useTodosValue } from '#/work/todos';
import { useOptionalInbox } from '../inbox';
import { useOwnerAsks } from '../ownerAsks';

type ActivityListProps<Item> = Omit<LongListProps<Item>, 'ref'> & {
  /** What the list shows. When that changes, the list begins at its top again. */
  of?: string;
  /** What else is loaded again when the list is pulled down. */
  onRefresh?: () => Promise<void>;
};

/** A list below the head of the screen. Pulled down, it has everything loaded again that is shown there. */
export function ActivityList<Item>({ of, onRefresh, ...props }: ActivityListProps<Item>) {
  const paddingBottom = useTabBarClearance();
  const { refreshing, refresh } = useRefresh(onRefresh);
  const list = useRef<LegendListRef>(null);
  useOnChange(of, () => void list.current?.scrollToOffset({ offset: 0, animated: false }));
  // News comes in above. At the top it shows; further down the rows stay where they are being read.
  const isBelowTop = () => list.current?.getState().isAtStart === false;
  return (
    <LongList
      ref={list}
      // The list has text fields for answers to agents.
      holdsField
      recycleItems
      maintainVisibleContentPosition={{ data: true, size: true, shouldRestorePosition: isBelowTop }}
      showsVerticalScrollIndicator={false}
      {...props}
      refreshControl={<Refresh refreshing={refreshing} onRefresh={refresh} />}
      style={{ flex: 1 }}
      // Cards that come above the first row push it down. Without a space there, a browser's list would hold on to
      // that row, and leave them out of sight.
      contentContainerStyle={{ paddingTop: 4, paddingBottom }}
    />
  );
}

function useRefresh(loadMore?: () => Promise<void>) {
  const inbox = useOptionalInbox();
  const asks = useOwnerAsks();
  const reload = useWorkspaceValue((workspace) => workspace.reload);
  const reloadTodos = useTodosValue((todos) => todos.reload);
  const [refreshing, setRefreshing] = useState(false);
  const refresh = async () => {
    setRefreshing(true);
    inbox?.refresh();
    const loads = [reload(), reloadTodos(), asks.reload(), loadMore?.()];
    // Whatever fails stays as it was.
    await Promise.all(loads.map((load) => load?.catch(() => {})));
    setRefreshing(false);
  };
  return { refreshing, refresh };
}
