/*
 * Turns the tasks of a scope into one flat list of headings, approvals, tasks and add lines, and
 * draws it with recycled rows. The items are first put in sections, then flattened to entries
 * whose `kind` picks the component for each. What is folded and what is being added is held by the
 * owner and changed through callbacks, while a changed row asks `tasks` to reload.
 */
import type { ReactElement } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { WorkItem } from '#/core/records/work';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isSame } from '#/core/workspace/reuse';
import { LongList } from '#/platform/longList';
import type { RefreshProps } from '#/platform/types';
import { AddLine } from '../pieces/addLine';
import { ApprovalRow } from '../rows/approvalRow';
import { StandStill } from '../rows/standStill';
import { TaskRow } from '../rows/taskRow';
import type { Filter } from '../rules/filter';
import { looseApprovals } from '../rules/needs';
import type { Scope } from '../rules/scope';
import { columnSections, forYouSections } from '../rules/sections';
import type { Adding } from './adder';
import { type Entry, entriesOf } from './entries';
import { Nothing } from './nothing';
import type { ScopeTasks } from './scopeTasks';
import { SectionHead } from './sectionHead';

interface TaskSectionsProps {
  scope: Scope;
  items: readonly WorkItem[];
  tasks: ScopeTasks;
  /** What the member's own tasks are narrowed to. */
  filter: Filter;
  /**
   * Held by the owner, so it outlives this list when another scope or layout is shown.
   */
  doneOpen: boolean;
  onDoneOpen: (open: boolean) => void;
  canAdd: boolean;
  refreshControl: ReactElement<RefreshProps>;
  onAdd: (adding: Adding) => void;
}

/** The tasks of a scope in sections. News about one task draws its row again and no other. */
export function TaskSections(props: TaskSectionsProps) {
  const { scope, items, tasks, filter, doneOpen, onDoneOpen, canAdd, refreshControl, onAdd } = props;
  const { bottom } = useSafeAreaInsets();
  const now = useNow();
  const myId = useWorkspaceValue(({ me }) => me.id);
  const approvals = useWorkspaceValue(({ state }) => state.approvals);
  const { inProject, own, searching, current, columns, reload } = tasks;

  // The member's own tasks are grouped with the filter and the present time. Every other scope is
  // grouped by its columns, and `filter` has no effect there.
  const sections =
    scope === 'you' ? forYouSections(items, myId, filter, now) : columnSections(items, columns);
  // Approvals are worked out from the unfiltered `items`, and only if `own` is set. Otherwise the
  // list gets none.
  const entries = entriesOf(sections, {
    approvals: own ? looseApprovals(approvals, items) : [],
    open: doneOpen,
    canAdd,
    searching,
  });
  // Shown only once the tasks are `current`. Until then an empty list stays blank, so that it does
  // not claim that nothing is there.
  const empty = searching || scope === 'you' ? 'Nothing matches these filters.' : 'Nothing here yet.';

  // Reads `inProject` and the callbacks from the render around it. A row whose entry is found
  // equal need not be drawn again, so a value that changes how rows look has to reach the list
  // through `extraData` as well.
  const renderEntry = (entry: Entry) => {
    switch (entry.kind) {
      case 'head':
        // A heading with a null `open` draws no button and so never calls this. For the others it
        // asks for the opposite of what is shown.
        return <SectionHead head={entry} onToggle={() => onDoneOpen(!entry.open)} />;
      case 'approval':
        return <ApprovalRow request={entry.request} onChanged={reload} />;
      case 'task':
        return <TaskRow item={entry.item} inProject={inProject} onChanged={reload} />;
      case 'add':
        return <AddLine label={entry.adding.title} onPress={() => onAdd(entry.adding)} />;
    }
  };

  // The keys are joined to one string because `entries` is a new array on each render. Equal
  // strings mean the same rows in the same order, while a moved, added or removed row changes the
  // string.
  return (
    <StandStill order={entries.map(({ key }) => key).join()}>
      <LongList
        data={entries}
        // All lines are drawn again when this changes.
        extraData={inProject}
        keyExtractor={({ key }) => key}
        getItemType={({ kind }) => kind}
        itemsAreEqual={isSame}
        estimatedItemSize={90}
        recycleItems
        renderItem={({ item }) => renderEntry(item)}
        ListEmptyComponent={current ? <Nothing text={empty} /> : null}
        refreshControl={refreshControl}
        keyboardDismissMode="on-drag"
        showsVerticalScrollIndicator={false}
        style={{ flex: 1 }}
        contentContainerStyle={{ paddingBottom: bottom + 24 }}
      />
    </StandStill>
  );
}
