/*
 * Holds the state of the work hub and joins its parts: the bar that picks a scope, the project
 * head, the tasks and the sheets for adding. `usePlace` says where the member is, and that scope,
 * the search and the team filter decide what `useScopeTasks` loads. The results and callbacks go
 * down as props, and changes come back up as reloads of the lists they touch. A peeked project
 * replaces the whole tasks area, and a project's overview replaces only the tasks.
 */
import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import type { Project } from '#/core/records/work';
import { compareNames } from '#/core/text/collation';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { ConnectionBanner } from '#/ui/connectionBanner';
import { IconButton } from '#/ui/controls/button';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { usePull } from '#/ui/pull';
import { createStyles } from '#/ui/theme';
import { NewProjectSheet } from '../projects/newProjectSheet';
import { useProjects } from '../projects/projectLists';
import { moveTo } from '../rules/columns';
import { needYou } from '../rules/needs';
import { addTarget, type Scope } from '../rules/scope';
import { useYourWork } from '../yourWork';
import { Adder, type Adding, addingOn } from './adder';
import { type Choices, firstChoices } from './choices';
import { type HubPlace, usePlace } from './place';
import { ProjectHead, ProjectPeek, ProjectTab } from './projectPlace';
import { type ScopeTasks, type TeamFilter, useScopeTasks } from './scopeTasks';
import { TasksView } from './tasksView';
import { WorkBar } from './workBar';

/** The tasks of the member, the team or a project. `start` is the scope to open, or else the last one shown. */
export function WorkHub({ start = null }: { start?: Scope | null }) {
  const styles = useStyles();
  const workspace = useWorkspaceNow();
  const { list, needs, moving } = useYourWork();
  const projects = useProjects();
  const place = usePlace(start, projects);
  const { scope, peek, projectId } = place;
  // A role makes a project the member's own, and all others count as listed. Both lists are empty
  // until the projects have loaded.
  const mine = (projects.value ?? []).filter(({ myRole }) => myRole);
  const listed = (projects.value ?? []).filter(({ myRole }) => !myRole);
  // Only these can take new tasks. Projects in another state keep their tab in the bar but are not
  // offered in the adder.
  const active = mine.filter(({ state }) => state === 'active');
  const [chosen, setChoices] = useState(firstChoices);
  // The stored choice is left as it is and only corrected for this render. While the projects
  // load, the project filter is therefore off, and it comes back by itself once its project is in
  // the list.
  const choices = { ...chosen, team: useStillThere(chosen.team, mine) };
  // Merges into the latest state, so two calls in one event do not undo each other. A key given as
  // undefined overwrites too, which is how the day is cleared.
  const choose = (changes: Partial<Choices>) => setChoices((now) => ({ ...now, ...changes }));
  const tasks = useScopeTasks(scope, place.search, choices.team);
  // The adder is mounted exactly while this is set, so closing it also drops what it held itself.
  const [adding, setAdding] = useState<Adding>();
  // The project picked in the adder. It is kept here because the adder unmounts on closing, and
  // the pick should still be there for the next task.
  const [addedTo, setAddedTo] = useState<string | null>(null);
  const [creating, setCreating] = useState(false);
  useFreshOnFocus();

  const filter = choices.team.projectId;
  // Asks with no pick made yet. If scope and filter lead to no target among the active projects,
  // the plus is disabled.
  const canAdd = !peek && addTarget(scope, filter, null, active) !== undefined;
  // The entry from the list fills in until the project itself has loaded, so the head and the
  // search label can have its name early.
  const project = tasks.project.value ?? mine.find(({ id }) => id === projectId);

  // One pull starts all four loads together and is done when the last has finished. If one of them
  // rejects, the whole promise does.
  const refreshControl = usePull(() =>
    Promise.all([tasks.reload(), projects.reload(), tasks.project.reload(), workspace().loadApprovals()]),
  );
  // Goes to the tasks first, because the plus can also be pressed on a project's overview. In a
  // calendar the new task is for today, so a day picked earlier is let go.
  const addNew = () => {
    place.setTab('tasks');
    if (place.view === 'calendar') choose({ day: undefined });
    setAdding(newTask(place, tasks));
  };
  // Puts the project in the known list before going to it, so its tab is there without waiting for
  // the reload. Taking out the same id first avoids a double if a load has already brought it. The
  // sort works on a fresh array and does not touch `known`.
  const goToNew = (made: Project) => {
    projects.change((known) =>
      [...known.filter(({ id }) => id !== made.id), made].sort((a, b) => compareNames(a.name, b.name)),
    );
    projects.reload();
    place.goTo(`project:${made.id}`);
  };
  // For a project that is gone: moves off its scope first, then loads the list without it.
  const leave = () => {
    place.goTo('you');
    projects.reload();
  };

  return (
    <View style={styles.screen}>
      <NavBar
        onBack={goBack}
        title="Work"
        sub={list.items && `${needYou(needs)} · ${moving} in progress`}
        actions={<IconButton icon="plus" label="New task" disabled={!canAdd} onPress={addNew} />}
      />
      <Connection />
      <WorkBar
        scope={scope}
        projects={mine}
        listed={listed}
        peek={peek}
        needsYou={needs}
        onScope={place.goTo}
        onPeek={place.peekAt}
        onNewProject={() => setCreating(true)}
      />
      {peek ? (
        <ProjectPeek project={listed.find(({ id }) => id === peek)} />
      ) : (
        <>
          {projectId && <ProjectHead project={project} place={place} tasks={tasks} />}
          {projectId && place.tab === 'overview' ? (
            <ProjectTab
              project={tasks.project}
              refreshControl={refreshControl}
              onChanged={() => Promise.all([tasks.project.reload(), projects.reload()])}
              onGone={leave}
            />
          ) : (
            <TasksView
              place={place}
              tasks={tasks}
              choices={choices}
              onChoose={choose}
              projects={mine}
              searchLabel={searchLabel(place, project)}
              problem={projects.error}
              canAdd={canAdd}
              onAdd={setAdding}
              refreshControl={refreshControl}
            />
          )}
        </>
      )}
      {adding && (
        <Adder
          scope={scope}
          filter={filter}
          adding={adding}
          projects={active}
          picked={addedTo}
          onPick={setAddedTo}
          onAdded={() => {
            // The projects are loaded again along with the tasks after each added task.
            tasks.reload();
            projects.reload();
          }}
          onClose={() => setAdding(undefined)}
        />
      )}
      {creating && <NewProjectSheet onClose={() => setCreating(false)} onCreated={goToNew} />}
    </View>
  );
}

/** The filter without a project that the member has left, and without a person or agent that has gone. */
function useStillThere({ projectId, who, ...filter }: TeamFilter, projects: readonly Project[]): TeamFilter {
  // With nobody chosen, the result is no person either way. A project id that is not in `projects`
  // becomes an empty one, which stands for no project filter.
  const known = useWorkspaceValue(({ member }) => member(who?.id) !== undefined);
  return {
    ...filter,
    projectId: projects.some(({ id }) => id === projectId) ? projectId : '',
    who: known ? who : null,
  };
}

/** What the plus of the top bar adds: something for today in a calendar, elsewhere something to begin with. */
function newTask({ scope, view }: HubPlace, { columns }: ScopeTasks): Adding {
  // Comes before the columns are looked at, so in a calendar the new task gets a day and no
  // column.
  if (view === 'calendar') return addingOn(new Date());
  const column = columns.find(({ kind }) => kind === 'todo') ?? columns[0];
  return { title: 'New task', start: scope !== 'you' && column ? moveTo(column) : {} };
}

/**
 * Before the project is known, its field reads “Search this project”.
 */
function searchLabel({ scope }: HubPlace, project: Project | undefined): string {
  if (scope === 'you') return 'Search your tasks';
  if (scope === 'team') return "Search the team's tasks";
  return `Search ${project?.name ?? 'this project'}`;
}

/** The hub's counts come from the member's own list. Other screens change that, so it loads again. */
function useFreshOnFocus() {
  const { reload } = useYourWork().list;
  const focused = useIsFocused();
  // Runs on the first focused render and each time the screen gets the focus back. Losing the
  // focus loads nothing.
  useEffect(() => {
    if (focused) reload();
  }, [focused, reload]);
}

/**
 * The connection is read here and not in `WorkHub`, so a change of it does not in itself draw the
 * hub again.
 */
function Connection() {
  const { connection, retryNow } = useWorkspaceValue(({ connection, retryNow }) => ({
    connection,
    retryNow,
  }));
  return <ConnectionBanner state={connection} onRetry={retryNow} />;
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
}));
