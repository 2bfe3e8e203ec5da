/*
 * Links the task with another one that the member searches for and picks. The kind of link chooses
 * an entry of a table, which holds its words and the server call that makes it. Candidates are
 * worked out once per mounted form, the search narrows them on each render, and the button works
 * only while the picked task is among those shown.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Todo } from '#/core/records/work';
import type { Api } from '#/core/server/api';
import { createFinder } from '#/core/text/finder';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Choices } from '#/ui/choices';
import { SearchInput } from '#/ui/controls/input';
import { Segmented } from '#/ui/controls/segmented';
import { Hint } from '#/ui/controls/text';
import { Sheet } from '#/ui/sheet';
import { SheetSubmit } from '../../pieces/sheetSubmit';
import { useTodoStore, useTodosValue } from '../../todos';
import { useTask } from '../taskContext';
import { linkable } from './linkable';

type LinkKind = 'waits' | 'blocks' | 'related';

interface Link {
  label: string;
  means: string;
  /**
   * Takes the ids in the same order for every kind: the open task, then the picked one. An entry
   * that needs them the other way round swaps them itself.
   */
  send: (api: Api, taskId: string, otherId: string) => Promise<Todo>;
}

const LINKS: Readonly<Record<LinkKind, Link>> = {
  waits: {
    label: 'Waits on',
    means: "This can't finish until that one is done.",
    send: (api, taskId, otherId) => api.addDependency(taskId, otherId),
  },
  blocks: {
    label: 'Blocks',
    means: "That one can't finish until this is done.",
    // The same call as for 'waits' with the ids swapped: that this task blocks another is kept as
    // the other one depending on this.
    send: (api, taskId, otherId) => api.addDependency(otherId, taskId),
  },
  related: {
    label: 'Related to',
    means: 'Worth seeing together.',
    send: (api, taskId, otherId) => api.addRelation(taskId, otherId),
  },
};

/**
 * The order of the segments on screen.
 */
const KINDS: readonly LinkKind[] = ['waits', 'blocks', 'related'];

/** How many are shown: a search finds the others. */
const MOST = 60;

/**
 * Searches titles only; the ref shown under a title isn't searched.
 */
const find = createFinder<Todo>(({ title }) => [title]);

export function LinkSheet({ onClose }: { onClose: () => void }) {
  const answered = useTodosValue((todos) => todos.answered);
  return (
    <Sheet full title="Link a task" onClose={onClose}>
      <LinkForm key={String(answered)} answered={answered} />
    </Sheet>
  );
}

function LinkForm({ answered }: { answered: boolean }) {
  const { todo, ops } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const store = useTodoStore();
  // The list is made once, when the sheet opens: news of any task would sort thousands again, and move them.
  const [candidates] = useState(() => linkable(todo, store.current().todos));
  const [kind, setKind] = useState<LinkKind>('waits');
  const [search, setSearch] = useState('');
  const [picked, setPicked] = useState<string>();

  // At most 60 come back, so a picked task also drops out when the search leaves it beyond that
  // limit.
  const found = find(candidates, search, MOST);
  // A picked task that the search has hidden isn't linked.
  const other = found.find(({ id }) => id === picked);

  const link = async () => {
    // The button is disabled without a task; this also tells the compiler that there is one.
    if (!other) return;
    await store.current().upsert(LINKS[kind].send(api, todo.id, other.id));
    // Waits for the upsert, so that the refresh doesn't run ahead of the call that makes the link.
    ops.refresh();
  };

  return (
    <View style={{ gap: 12 }}>
      <View>
        <Segmented
          value={kind}
          onChange={setKind}
          options={KINDS.map((one) => [one, LINKS[one].label])}
          style={{ marginHorizontal: 0 }}
        />
        <Hint>{LINKS[kind].means}</Hint>
      </View>
      <SearchInput
        aria-label="Search your tasks"
        placeholder="Search your tasks"
        autoCorrect={false}
        value={search}
        onChangeText={setSearch}
      />
      <SheetSubmit label="Link" disabled={!other} work={link} />
      {found.length === 0 && answered && <Hint>No other task to link.</Hint>}
      <Choices
        value={picked}
        options={found.map(({ id, title, ref }) => ({ value: id, label: title, detail: ref }))}
        onPick={setPicked}
      />
    </View>
  );
}
