/*
 * Puts the search row, the filters and an error line above the tasks of a scope, and shows the
 * tasks as a list, a board or a calendar. The controls are drawn from the newest props, while the
 * tasks below get a deferred copy of them. `Layout` first settles whether there is anything to
 * show and only then picks by `place.view`. Choices go up through `onChoose` and come back as
 * props, so switching layouts does not lose them.
 */
import { type ReactElement, useDeferredValue } from 'react';
import type { Project, TaskMove, Todo } from '#/core/records/work';
import { useWorkspaceNow } from '#/core/workspace/context';
import { ScrollView } from '#/platform/scrollView';
import type { RefreshProps } from '#/platform/types';
import { ErrorLine } from '#/ui/controls/text';
import { Loading } from '../pieces/loading';
import { useTodoStore } from '../todos';
import { type Adding, addingOn, addingTo } from './adder';
import { TaskBoard } from './board/taskBoard';
import { TaskCalendar } from './calendar/taskCalendar';
import type { Choices } from './choices';
import { TeamFilters, YourFilters } from './filters';
import { Nothing } from './nothing';
import type { HubPlace } from './place';
import type { ScopeTasks } from './scopeTasks';
import { SearchRow } from './searchRow';
import { TaskSections } from './taskSections';

/**
 * These props are deferred together as one object, so the tasks, the place and the choices that
 * `Layout` sees belong to the same render.
 */
interface LayoutProps {
  place: HubPlace;
  tasks: ScopeTasks;
  choices: Choices;
  onChoose: (changes: Partial<Choices>) => void;
  canAdd: boolean;
  onAdd: (adding: Adding) => void;
  refreshControl: ReactElement<RefreshProps>;
}

interface TasksViewProps extends LayoutProps {
  /** Those that the member is in. */
  projects: readonly Project[];
  /** What the search field says. */
  searchLabel: string;
  problem: string | undefined;
}

/** The tasks of a scope with what they are searched and filtered by. */
export function TasksView({ projects, searchLabel, problem, ...layout }: TasksViewProps) {
  const { place, tasks, choices, onChoose } = layout;
  const { scope, view, search, setSearch, setView } = place;
  // If no tasks could be loaded, the reason stands in their place and not up here.
  const error = tasks.error ? tasks.items && tasks.error : problem;
  // Buttons and fields answer at once. The tasks follow when they are laid out: there may be thousands.
  const laidOut = useDeferredValue<LayoutProps | null>(layout, null);
  // On the first render `laidOut` is null, so the controls appear alone and the tasks follow in a
  // later render. After that, `Layout` may briefly show the previous place or search while the
  // field already has the new one.
  return (
    <>
      <SearchRow
        label={searchLabel}
        search={search}
        onSearch={setSearch}
        view={scope === 'you' ? undefined : view}
        onView={setView}
      />
      {scope === 'you' && <YourFilters filter={choices.yours} onChange={(yours) => onChoose({ yours })} />}
      {scope === 'team' && (
        <TeamFilters filter={choices.team} projects={projects} onChange={(team) => onChoose({ team })} />
      )}
      {error ? <ErrorLine style={{ marginHorizontal: 18 }}>{error}</ErrorLine> : null}
      {laidOut && <Layout {...laidOut} />}
    </>
  );
}

function Layout(props: LayoutProps) {
  const { place, tasks, choices, onChoose, onAdd, refreshControl } = props;
  const { items, searching, current, columns, inProject, error, reload } = tasks;
  const workspace = useWorkspaceNow();
  const todos = useTodoStore();

  // Missing items show the error if there is one, or else the loading sign. A search with no hits
  // says so only when the result is `current`. Before that it shows the loading sign, or nothing
  // if there is an error, because `TasksView` already has that above. An empty list without a
  // search passes on to the layouts, which draw their own empty state.
  if (!items || (searching && items.length === 0)) {
    return (
      <ScrollView refreshControl={refreshControl} keyboardShouldPersistTaps="handled" style={{ flex: 1 }}>
        {items && current ? (
          <Nothing text={`No task matches “${place.search.trim()}”.`} />
        ) : error ? (
          !items && <Nothing text={error} />
        ) : (
          <Loading />
        )}
      </ScrollView>
    );
  }

  // Nothing can be added from within search results, whatever the owner allows.
  const canAdd = props.canAdd && !searching;
  if (place.view === 'board') {
    // The store and the workspace are looked up when the task is dropped, not when the board is
    // drawn.
    const move = async ({ id }: Todo, to: TaskMove) => {
      await todos.current().upsert(workspace().api.moveTask(id, to));
      // Runs after the upsert has finished, so the lists are fetched with the move in them. If the
      // upsert rejects, the await throws and no reload is asked for.
      reload();
    };
    return (
      <TaskBoard
        items={items}
        columns={columns}
        inProject={inProject}
        canAdd={canAdd}
        refreshControl={refreshControl}
        onAdd={(column) => onAdd(addingTo(column))}
        onMove={move}
      />
    );
  }
  // The picked day lives in the choices, so it is still picked after a visit to another layout.
  if (place.view === 'calendar') {
    return (
      <TaskCalendar
        items={items}
        inProject={inProject}
        canAdd={canAdd}
        refreshControl={refreshControl}
        picked={choices.day}
        onPick={(day) => onChoose({ day })}
        onAdd={(day) => onAdd(addingOn(day))}
        onChanged={reload}
      />
    );
  }
  // The key gives each scope a list of its own. Without it, a change from one project to another
  // would keep the old list's scroll position and inner state.
  return (
    <TaskSections
      key={place.scope}
      scope={place.scope}
      items={items}
      tasks={tasks}
      filter={choices.yours}
      doneOpen={choices.done}
      onDoneOpen={(done) => onChoose({ done })}
      canAdd={canAdd}
      refreshControl={refreshControl}
      onAdd={onAdd}
    />
  );
}
