/*
 * Lays the tasks out in columns that scroll sideways and snap into place. `boardColumns` sorts the
 * items into the columns, and `Gradually` draws the parts. A card reports its id through
 * `setMovingId`, which opens `MoveSheet` over the board; the chosen move then goes to `onMove`
 * together with the task.
 */
import { type ReactElement, useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { TaskMove, WorkItem } from '#/core/records/work';
import { ScrollView } from '#/platform/scrollView';
import type { RefreshProps } from '#/platform/types';
import { useWindowSize } from '#/platform/windowSize';
import { Gradually } from '#/ui/gradually';
import { useProjectStatuses } from '../../projects/projectLists';
import { type Column, columnsFor } from '../../rules/columns';
import { boardColumns } from '../../rules/sections';
import { StatusSheet } from '../../task/statusSheet';
import { BoardColumn } from './boardColumn';

/**
 * Used both as the space between columns and in the snap interval. If the two differed, the
 * columns would drift further from the edge with every snap.
 */
const GAP = 10;

interface TaskBoardProps {
  items: readonly WorkItem[];
  columns: readonly Column[];
  inProject: string | null;
  canAdd: boolean;
  refreshControl: ReactElement<RefreshProps>;
  onAdd: (column: Column) => void;
  /** Fails when the server refuses the move. */
  onMove: (task: WorkItem['task'], move: TaskMove) => Promise<unknown>;
}

/** The tasks as cards in a column for each status. */
export function TaskBoard({
  items,
  columns,
  inProject,
  canAdd,
  refreshControl,
  onAdd,
  onMove,
}: TaskBoardProps) {
  const insets = useSafeAreaInsets();
  const { width } = useWindowSize();
  // On a narrow window a column takes 84% of the width, so a piece of the next one shows: 360
  // gives 302.4. From about 381 on, the limit of 320 holds.
  const columnWidth = Math.min(320, width * 0.84);
  const [movingId, setMovingId] = useState<string>();
  // The id is kept rather than the task, so the sheet sees the current record after a refresh. If
  // the task has left `items`, nothing is found and the sheet isn't drawn.
  const moving = movingId && items.find(({ task }) => task.id === movingId)?.task;
  // At the bottom the larger of the safe area and 12 counts, not their sum: an inset of 34 gives
  // 34, none gives 12. A `blocked` column gets no `onAdd` even when `canAdd` is true, so its add
  // line is left out.
  return (
    <>
      <ScrollView
        horizontal
        snapToInterval={columnWidth + GAP}
        decelerationRate="fast"
        keyboardShouldPersistTaps="handled"
        showsHorizontalScrollIndicator={false}
        style={{ flex: 1 }}
        contentContainerStyle={{
          gap: GAP,
          paddingHorizontal: 12,
          paddingTop: 10,
          paddingBottom: Math.max(insets.bottom, 12),
        }}
      >
        <Gradually
          parts={boardColumns(items, columns)}
          draw={({ column, items: cards }) => (
            <BoardColumn
              key={column.key}
              column={column}
              items={cards}
              width={columnWidth}
              inProject={inProject}
              refreshControl={refreshControl}
              onAdd={canAdd && column.kind !== 'blocked' ? () => onAdd(column) : undefined}
              onMove={setMovingId}
            />
          )}
        />
      </ScrollView>
      {moving && (
        <MoveSheet
          task={moving}
          columns={inProject ? columns : undefined}
          onClose={() => setMovingId(undefined)}
          onMove={(move) => onMove(moving, move)}
        />
      )}
    </>
  );
}

interface MoveSheetProps {
  task: WorkItem['task'];
  /** Absent where tasks of several projects stand together: each has its own. */
  columns: readonly Column[] | undefined;
  onClose: () => void;
  onMove: (move: TaskMove) => Promise<unknown>;
}

function MoveSheet({ columns, ...sheet }: MoveSheetProps) {
  // Hooks must run on each render, so this one is called even when the columns are given, with
  // null in place of a project.
  const statuses = useProjectStatuses(columns ? null : sheet.task.projectId);
  // Given columns win; otherwise they are made from the statuses of the task's own project.
  return <StatusSheet {...sheet} columns={columns ?? columnsFor(statuses)} />;
}
