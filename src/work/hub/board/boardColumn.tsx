/*
 * Draws one status of the board: a head with name and count, the cards in a scrolling list, and a
 * line to add a task below it. It holds no tasks or state of its own; adding and moving are passed
 * up to the board.
 */
import type { ReactElement } from 'react';
import { Text, View } from 'react-native';
import type { WorkItem } from '#/core/records/work';
import { LongList } from '#/platform/longList';
import type { RefreshProps } from '#/platform/types';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { AddLine } from '../../pieces/addLine';
import { StatusGlyph } from '../../pieces/statusGlyph';
import type { Column } from '../../rules/columns';
import { TaskCard } from './taskCard';

interface BoardColumnProps {
  column: Column;
  items: WorkItem[];
  /**
   * Comes from the board, whose sideways snapping counts on this same width.
   */
  width: number;
  inProject: string | null;
  refreshControl: ReactElement<RefreshProps>;
  /** Absent where nothing can be added. */
  onAdd: (() => void) | undefined;
  /**
   * Asks for the move and doesn't carry it out: the board opens a sheet for the task with this id.
   */
  onMove: (taskId: string) => void;
}

export function BoardColumn({
  column: { kind, name },
  items,
  width,
  inProject,
  refreshControl,
  onAdd,
  onMove,
}: BoardColumnProps) {
  const styles = useStyles();
  // The head is `accessible` as a whole, so a screen reader gets one heading such as "Open, 3"
  // instead of separate pieces. `inProject` is also passed as `extraData` because the cards depend
  // on it and `items` alone wouldn't show that it changed. With rows being recycled, a card
  // shouldn't keep state about its task.
  return (
    <View style={[styles.column, { width }]}>
      <View
        accessible
        role="heading"
        aria-level={2}
        aria-label={`${name}, ${items.length}`}
        style={styles.head}
      >
        <StatusGlyph stage={kind} size={15} />
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.count}>{items.length}</Text>
      </View>
      <LongList
        data={items}
        extraData={inProject}
        keyExtractor={({ task }) => task.id}
        estimatedItemSize={96}
        recycleItems
        renderItem={({ item }) => <TaskCard item={item} inProject={inProject} onMove={onMove} />}
        refreshControl={refreshControl}
        showsVerticalScrollIndicator={false}
        style={{ flex: 1 }}
      />
      {onAdd && <AddLine label="Add task" onPress={onAdd} />}
    </View>
  );
}

/**
 * `overflow` clips the scrolling cards at the rounded corners. In the head, `flexShrink` lets a
 * long name give way so that the count stays visible.
 */
const useStyles = createStyles((c) => ({
  column: { borderRadius: 16, backgroundColor: c.surfaceSunken, overflow: 'hidden' },
  head: { height: 42, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 14 },
  name: { fontFamily: fonts.sans, fontSize: 14, fontWeight: '600', color: c.textStrong, flexShrink: 1 },
  count: { ...type.meta, color: c.textFaint },
}));
