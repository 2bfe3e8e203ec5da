import type { Approval } from '#/core/records/runs';
import type { WorkItem } from '#/core/records/work';
import type { Section } from '../rules/sections';
import type { Adding } from './adder';

/** One line of the sectioned list. Two that are the same by value look the same. */
export type Entry =
  | {
      kind: 'head';
      key: string;
      title: string;
      count: number;
      tone: 'warning' | 'danger' | null;
      /** Null where it can't be opened and closed. */
      open: boolean | null;
    }
  | { kind: 'approval'; key: string; request: Approval }
  | { kind: 'task'; key: string; item: WorkItem }
  | { kind: 'add'; key: string; adding: Adding };

export interface Shown {
  /** The runs to approve that belong to no task in the list. */
  approvals: readonly Approval[];
  /** Whether the sections that can be closed are open. */
  open: boolean;
  canAdd: boolean;
  /** What was found is shown without anything else. */
  searching: boolean;
}

export function entriesOf(sections: readonly Section[], shown: Shown): Entry[] {
  const { approvals, canAdd, searching } = shown;
  // Empty sections are there to add tasks to.
  const worth = sections.filter(({ items }) => items.length > 0 || (canAdd && !searching));
  if (approvals.length > 0 && worth[0]?.key !== 'needs') {
    worth.unshift({ key: 'needs', title: 'Needs you', items: [], tone: 'warning' });
  }
  return worth.flatMap((section) => linesOf(section, shown));
}

function linesOf(section: Section, { approvals, open, canAdd, searching }: Shown): Entry[] {
  const { key, title, items, kind, add, addLabel = 'Add a task', collapsible } = section;
  const requests = key === 'needs' ? approvals : [];
  const isOpen = !collapsible || open || searching;
  const head: Entry = {
    kind: 'head',
    key: `head:${key}`,
    title,
    count: requests.length + items.length,
    tone: section.tone ?? (kind === 'blocked' ? 'danger' : null),
    open: collapsible && !searching ? isOpen : null,
  };
  if (!isOpen) return [head];
  return [
    head,
    ...requests.map((request): Entry => ({ kind: 'approval', key: `run:${request.run.id}`, request })),
    ...items.map((item): Entry => ({ kind: 'task', key: item.task.id, item })),
    ...(add && canAdd && !searching
      ? [{ kind: 'add', key: `add:${key}`, adding: { title: addLabel, start: add } } as const]
      : []),
  ];
}
