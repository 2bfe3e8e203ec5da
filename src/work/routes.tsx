import { Unbuilt } from '#/ui/unbuilt';

export function WorkRoute() {
  return <Unbuilt name="WorkRoute" />;
}

export function TasksRoute() {
  return <Unbuilt name="TasksRoute" />;
}

export function TaskRoute() {
  return <Unbuilt name="TaskRoute" />;
}

export function ProjectsRoute() {
  return <Unbuilt name="ProjectsRoute" />;
}

export function ProjectRoute() {
  return <Unbuilt name="ProjectRoute" />;
}
