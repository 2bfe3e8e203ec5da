/** The tasks that it waits on, blocks or goes with. */
export function TaskLinked() {
  return null;
}
