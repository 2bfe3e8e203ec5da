/** The parts of the task. */
export function TaskSubtasks() {
  return null;
}
