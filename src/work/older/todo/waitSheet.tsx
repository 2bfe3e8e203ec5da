import { View } from 'react-native';
import type { Todo } from '#/core/records/work';
import { ApiError } from '#/core/server/request';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Action } from '#/ui/controls/lists';
import { Spinner } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { GroupedList } from '#/ui/groupedList';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { formatDue } from '../../rules/dueWords';
import { useTask } from '../../task/taskContext';
import { useTodosValue } from '../../todos';

export function WaitSheet({ onClose }: { onClose: () => void }) {
  return (
    <Sheet
      full
      scroll={false}
      title="Wait on another to-do"
      sub="It shows as waiting until that one's done"
      onClose={onClose}
    >
      <Candidates />
    </Sheet>
  );
}

function Candidates() {
  const today = useToday();
  const { close } = useSheet();
  const { todo, ops } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const toast = useToast();
  const { list, answered } = useTodosValue((todos) => ({ list: todos.list, answered: todos.answered }));
  const candidates = candidatesFor(todo, list);

  const waitOn = async (otherId: string) => {
    try {
      await ops.change(api.addDependency(todo.id, otherId));
      toast.show('It waits on that now');
    } catch (error) {
      // A 404 is taken to mean that the server doesn't know this kind of link, so it gets words of
      // its own. Other failures go to the toast as they are.
      const missing = error instanceof ApiError && error.status === 404;
      toast.fail(missing ? "This server can't link to-dos yet." : error);
    }
  };

  // An empty list is only meaningful once the server has answered; until then it shows as still
  // loading.
  if (candidates.length === 0) {
    return answered ? <Hint>No other open to-dos to wait on.</Hint> : <Spinner size={20} />;
  }
  return (
    <View style={{ flex: 1 }}>
      <GroupedList
        data={candidates}
        keyExtractor={({ id }) => id}
        estimatedItemSize={57}
        renderRow={({ id, title, dueAt, allDay }) => (
          <Action
            minHeight={56}
            icon="list-todo"
            label={title}
            sub={dueAt && `Due ${formatDue(dueAt, allDay, today)}`}
            onPress={() => close(() => waitOn(id))}
          />
        )}
        showsVerticalScrollIndicator={false}
        style={{ flex: 1 }}
      />
    </View>
  );
}

/**
 * Leaves out the to-do itself and whatever it is linked to in either direction. If A depends on B
 * and blocks C, and D is done, then of B, C, D and an open E only E is left. Either list of links
 * may be undefined.
 */
function candidatesFor({ id, dependsOn = [], blocking = [] }: Todo, list: readonly Todo[]): Todo[] {
  const taken = new Set([id, ...[...dependsOn, ...blocking].map((link) => link.id)]);
  return list.filter((other) => other.status === 'open' && !taken.has(other.id));
}
