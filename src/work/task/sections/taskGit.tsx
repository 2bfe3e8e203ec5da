/** The task's branches and pull requests. */
export function TaskGit() {
  return null;
}
