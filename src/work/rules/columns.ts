import type { ProjectStatus, Stage, TaskMove, Todo } from '#/core/records/work';
import { STAGE_NAMES, STAGES, stageOf } from './stages';

export interface Column {
  key: string;
  name: string;
  /** What a task in it counts as. */
  kind: Stage;
  /** Null in the columns that stand for the stages themselves. */
  statusId: string | null;
  builtIn: boolean;
}

const STAGE_COLUMNS: Column[] = STAGES.map((stage) => ({
  key: stage,
  name: STAGE_NAMES[stage],
  kind: stage,
  statusId: null,
  builtIn: true,
}));

/** A project's own statuses, or the five stages where there are none. */
export function columnsFor(statuses: readonly ProjectStatus[] | null | undefined): Column[] {
  if (!statuses?.length) return STAGE_COLUMNS;
  return [...statuses]
    .sort((a, b) => a.position - b.position)
    .map(({ id, name, kind, builtIn }) => ({ key: id, name, kind, statusId: id, builtIn }));
}

export function columnOf(task: Todo, columns: readonly Column[]): Column | undefined {
  const stage = stageOf(task);
  const { statusId } = task;
  return (
    (statusId ? columns.find((column) => column.statusId === statusId) : undefined) ??
    columns.find(({ kind, builtIn }) => builtIn && kind === stage) ??
    columns.find(({ kind }) => kind === stage)
  );
}

/** The change that moves a task to this column. */
export function moveTo({ statusId, kind }: Column): TaskMove {
  return statusId ? { statusId } : { stage: kind };
}
