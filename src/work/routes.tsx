import { Redirect, useLocalSearchParams } from 'expo-router';
import { serverHas } from '#/core/server/features';
import { safeEncodedId, safeId } from '#/core/server/ids';
import { useWorkspaceValue } from '#/core/workspace/context';
import { WorkHub } from './hub/workHub';
import { TodoDetailScreen } from './older/todoDetailScreen';
import { TodosScreen } from './older/todosScreen';
import { WorkScreen } from './older/workScreen';
import { ProjectScreen } from './projects/projectScreen';
import { ProjectsScreen } from './projects/projectsScreen';
import { scopeFrom } from './rules/scope';
import { TaskScreen } from './task/taskScreen';

/*
 * Some servers have the newer work screens, others the older ones. Only these routes ask which, each time
 * they are drawn: the rest of the app opens addresses. The keys let a screen begin afresh when its address
 * names something else.
 */

function useNewerWork(): boolean {
  return useWorkspaceValue((workspace) => serverHas(workspace, 'work-one'));
}

export function WorkRoute() {
  const start = scopeFrom(useLocalSearchParams().scope);
  return useNewerWork() ? <WorkHub key={start} start={start} /> : <WorkScreen />;
}

export function TasksRoute() {
  return useNewerWork() ? <WorkHub start="you" /> : <TodosScreen />;
}

export function TaskRoute() {
  const id = safeEncodedId(useLocalSearchParams().id);
  const newer = useNewerWork();
  if (!id) return <Redirect href="/todos" />;
  return newer ? <TaskScreen key={id} id={id} /> : <TodoDetailScreen key={id} id={id} />;
}

export function ProjectsRoute() {
  return useNewerWork() ? <WorkHub /> : <ProjectsScreen />;
}

export function ProjectRoute() {
  const id = safeId(useLocalSearchParams().id);
  const newer = useNewerWork();
  if (!id) return <Redirect href="/projects" />;
  return newer ? <WorkHub key={id} start={`project:${id}`} /> : <ProjectScreen key={id} id={id} />;
}
