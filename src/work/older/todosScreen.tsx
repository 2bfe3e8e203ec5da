/*
 * Shows the member's to-dos as one long list, with a field for adding and the filters on top. The
 * list, the filter and the clock go through `groupTodos`, and the groups are flattened into
 * entries that are drawn by their kind. Only the filter and whether the done group is open are
 * kept here. Adding, ticking and deciding go through the store or the rows, and show once the list
 * itself has changed.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { Todo } from '#/core/records/work';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isSame } from '#/core/workspace/reuse';
import { LongList } from '#/platform/longList';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Hint } from '#/ui/controls/text';
import { ChipRow, FilterChip } from '#/ui/filterChip';
import { leaveNext, useTyped } from '#/ui/form';
import { Icon } from '#/ui/icon';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { usePull } from '#/ui/pull';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { Loading } from '../pieces/loading';
import { StandStill } from '../rows/standStill';
import { useTodoStore, useTodosValue } from '../todos';
import { groupTodos, type TodoFilter, type TodoGroup } from './todoGroups';
import { TodoRow } from './todoRow';

/** The member's to-dos, on servers without the newer work screens. */
export function TodosScreen() {
  const styles = useStyles();
  const { list, dueCount, answered, reload } = useTodosValue((todos) => ({
    list: todos.list,
    dueCount: todos.dueCount,
    answered: todos.answered,
    reload: todos.reload,
  }));
  const myId = useWorkspaceValue(({ me }) => me.id);
  const now = useNow();
  const [filter, setFilter] = useState<TodoFilter>('all');
  // Kept on the screen and not in the group's head, because it decides which entries exist at all.
  const [doneOpen, setDoneOpen] = useState(false);
  // What went wrong needs no words: the list stays as it was.
  const pull = usePull(() => reload().catch(() => {}));
  // Counted over the whole list, so the number in the bar doesn't change with the filter. Open
  // suggestions count as well.
  const open = list.filter(({ status }) => status === 'open').length;
  // Heads and rows end up in one flat list: a group "Overdue" with two to-dos gives three entries.
  const entries = groupTodos(list, myId, filter, now)
    // Before the first answer an empty group doesn't show: nobody knows yet whether it is empty.
    .filter(({ todos }) => answered || todos.length > 0)
    .flatMap((group) => entriesOf(group, doneOpen));

  // The joined keys change when a line comes, goes or moves, but not when only a title changes.
  // The bar gives no numbers before the first answer, as they would be mere guesses. The field and
  // the filters are the list's header, so they scroll away with it.
  return (
    <View style={styles.screen}>
      <NavBar
        title="To-dos"
        sub={answered && `${open} open${dueCount > 0 ? ` · ${dueCount} due today` : ''}`}
        onBack={goBack}
      />
      <StandStill order={entries.map(({ key }) => key).join()}>
        <LongList
          data={entries}
          keyExtractor={({ key }) => key}
          getItemType={({ kind }) => kind}
          itemsAreEqual={isSame}
          estimatedItemSize={64}
          renderItem={({ item }) => <Line entry={item} onToggle={() => setDoneOpen(!doneOpen)} />}
          ListHeaderComponent={
            <View>
              <QuickAdd />
              <Filters value={filter} onChange={setFilter} />
            </View>
          }
          ListFooterComponent={answered ? null : <Loading />}
          refreshControl={pull}
          style={{ flex: 1 }}
          contentContainerStyle={{ paddingBottom: 48 }}
        />
      </StandStill>
    </View>
  );
}

/** One line of the list. Two that are the same by value look the same. */
type Entry =
  | { kind: 'head'; key: string; title: string; warning: boolean; open: boolean | null }
  | { kind: 'nothing'; key: string }
  | { kind: 'todo'; key: string; todo: Todo; suggested: boolean };

/**
 * Turns a group into its head and its lines. The title counts all of the group's to-dos even when
 * they are hidden: a closed group of five finished ones gives the single entry "Done · 5".
 */
function entriesOf({ key, title, todos, tone, collapsible }: TodoGroup, doneOpen: boolean): Entry[] {
  const head: Entry = {
    kind: 'head',
    key,
    title: `${title} · ${todos.length}`,
    warning: tone === 'warning',
    open: collapsible ? doneOpen : null,
  };
  // Tested before the empty case, so that a closed group never adds a line below its head.
  if (collapsible && !doneOpen) return [head];
  // `groupTodos` passes on just one group that can be empty, the one without dates. The fixed
  // words for this line in `Line` rely on that.
  if (todos.length === 0) return [head, { kind: 'nothing', key: `${key}:nothing` }];
  // A suggestion that was ticked off stands in two groups, so the key names the group.
  const rows = todos.map((todo): Entry => {
    // The buttons follow the group and not the to-do: a suggestion that also stands under "Done"
    // has them only in its first place.
    return { kind: 'todo', key: `${key}:${todo.id}`, todo, suggested: key === 'suggested' };
  });
  return [head, ...rows];
}

/**
 * `onToggle` is passed to every head, but only one that can be closed makes use of it.
 */
function Line({ entry, onToggle }: { entry: Entry; onToggle: () => void }) {
  const styles = useStyles();
  switch (entry.kind) {
    case 'head':
      return <GroupHead head={entry} onToggle={onToggle} />;
    case 'nothing':
      return <Hint style={styles.nothing}>Nothing without a date.</Hint>;
    case 'todo':
      return <TodoRow todo={entry.todo} suggested={entry.suggested} />;
  }
}

interface GroupHeadProps {
  head: Extract<Entry, { kind: 'head' }>;
  onToggle: () => void;
}

function GroupHead({ head: { title, warning, open }, onToggle }: GroupHeadProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const words = <Text style={[styles.headText, warning && styles.warning]}>{title}</Text>;
  // Null means that the group can't be closed, while false means that it is closed now. A plain
  // test for falsy would take the button away from a closed group, and it could not be opened
  // again.
  if (open === null) {
    return (
      <View role="heading" aria-level={2} accessible style={styles.head}>
        {words}
      </View>
    );
  }
  return (
    <Pressable role="button" aria-expanded={open} onPress={onToggle} style={styles.head}>
      {words}
      <Icon name={open ? 'chevron-up' : 'chevron-down'} size={15} color={c.textFaint} />
    </Pressable>
  );
}

/**
 * A field for adding to-dos one after another. Submitting with the keyboard leaves the field
 * focused, so the next title can follow at once, and the button shows only when there is something
 * to add.
 */
function QuickAdd() {
  const { c } = useTheme();
  const styles = useStyles();
  const store = useTodoStore();
  const next = useTyped('new to-do');
  const title = next.trimmed;

  const add = () => {
    // The keyboard can submit an empty field, although the button is hidden then.
    if (!title) return;
    // `leaveNext` comes after the awaited `create`, so a failed one never reaches it. The words at
    // the end are for that failure.
    next.send(async (text) => {
      await store.current().create({ title: text });
      leaveNext(next.form, text);
    }, "Couldn't add it.");
  };

  return (
    <View style={styles.adding}>
      <View style={{ flex: 1 }}>
        <Input
          aria-label="Add a to-do"
          placeholder="Add a to-do"
          maxLength={500}
          returnKeyType="done"
          submitBehavior="submit"
          value={next.text}
          onChangeText={next.change}
          onSubmitEditing={add}
          style={styles.field}
        />
        <View style={styles.plus}>
          <Icon name="plus" size={18} color={c.textFaint} />
        </View>
      </View>
      {title !== '' && (
        <Button busy={next.busy} onPress={add} style={{ alignSelf: 'center' }}>
          Add
        </Button>
      )}
    </View>
  );
}

/**
 * The chips appear in this order. The compiler checks that each value is a filter but not that all
 * are listed, so a new filter has to be added here by hand.
 */
const FILTERS: readonly (readonly [TodoFilter, string])[] = [
  ['all', 'All'],
  ['mine', 'Assigned to me'],
  ['byMe', 'I assigned'],
  ['agents', 'With agents'],
];

interface FiltersProps {
  value: TodoFilter;
  onChange: (filter: TodoFilter) => void;
}

/**
 * Exactly one chip is on at a time. Pressing it again changes nothing; the way back is "All".
 */
function Filters({ value, onChange }: FiltersProps) {
  const styles = useStyles();
  return (
    <ChipRow style={styles.filters}>
      {FILTERS.map(([filter, label]) => (
        <FilterChip key={filter} label={label} on={filter === value} onPress={() => onChange(filter)} />
      ))}
    </ChipRow>
  );
}

/**
 * The plus lies over the field and lets touches through to it. It begins at 14 and is 18 wide, so
 * it ends at 32, and the field's left padding of 42 leaves a gap of 10 before the text.
 */
const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  adding: { flexDirection: 'row', gap: 8, paddingTop: 14, paddingHorizontal: 16 },
  field: { paddingLeft: 42 },
  plus: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 14,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  filters: { marginVertical: 12 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 40,
    paddingTop: 12,
    paddingHorizontal: 16,
  },
  headText: { ...type.label, color: c.textFaint },
  warning: { color: c.warningText },
  nothing: { marginHorizontal: 16 },
}));
